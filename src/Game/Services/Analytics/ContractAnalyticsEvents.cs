namespace Quillfen;

/// <summary>A tier of a mission was begun ("0"), reached ("1") or paid ("2").</summary>
public sealed class ContractAnalyticsEvents() : AnalyticsEvent("quests")
{
    public string type = "";
    public string QuestID = "";
    public string Tier = "";
    public string Reward = "";
    public string Status = "";

    public override void PackData()
    {
        data["type"] = type;
        data["quest_id"] = QuestID;
        data["tier"] = Tier;
        data["reward"] = Reward;
        data["status"] = Status;
    }
}
