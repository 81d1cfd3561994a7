/*
 * Writes the name of each hook into Heard as it runs, so that tests can compare the order.
 */
namespace Bandwagon.Engine.Tests;

/// <summary>Writes down its hooks.</summary>
public sealed class Recorder : Component
{
    public List<string> Heard = [];

    public Action? Updating;

    public void Hear(string call) => Heard.Add(call);

    protected override void OnCreate() => Heard.Add("create");

    protected override void OnEnable() => Heard.Add("enable");

    protected override void OnStart() => Heard.Add("start");

    protected override void Update()
    {
        Heard.Add("update");
        // Runs after the entry, so an update that throws is still on record.
        Updating?.Invoke();
    }

    protected override void LateUpdate() => Heard.Add("late");

    protected override void OnDisable() => Heard.Add("disable");

    /// <summary>
    /// Still alive in its last hook; otherwise the expected lists would not match.
    /// </summary>
    protected override void OnDestroy() => Heard.Add(this == null ? "destroy, dead" : "destroy");
}
