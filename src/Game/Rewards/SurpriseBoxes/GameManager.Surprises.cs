namespace Quillfen;

public sealed partial class GameManager
{
    /// <summary>Writes to the log what ten thousand draws from the daily box give, for developers.</summary>
    public void PullSurprise()
    {
        for (var pull = 0; pull < 10_000; pull++)
        {
            if (SurpriseBoxesManager.instance.TryToPull("free_daily_box", out var item))
                Log.Info(item!.name);
        }
    }
}
