namespace Quillfen;

/// <summary>Something worth counting: a table and the values of one row, which are worked out when it is sent.</summary>
public class AnalyticsEvent(string tableName)
{
    public string tableName { get; } = tableName;
    public Dictionary<string, object> data { get; init; } = [];

    public virtual void PackData()
    {
    }
}
