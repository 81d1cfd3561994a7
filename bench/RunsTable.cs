using System.Collections;
using System.Globalization;
using System.Reflection;
using Bandwagon.Drive;
using Bandwagon.Engine;
using Quillfen;

namespace Bandwagon.Bench;

/// <summary>
/// One long game of the automated player, a line for each retirement and ascension: how long the run took, when its old height was reached again, and how many
/// managers, objects and listeners there are and how much memory they take. These stay level, or a reset leaves something behind.
/// </summary>
public static class RunsTable
{
    private const BindingFlags Members = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    private static readonly FieldInfo[] s_listeners =
    [
        .. typeof(GameManager).Assembly.GetTypes().Where(type => !type.ContainsGenericParameters)
            .SelectMany(type => type.GetFields(Members | BindingFlags.DeclaredOnly))
            .Where(field => field.FieldType.Name.StartsWith(nameof(Callbacks), StringComparison.Ordinal)),
    ];

    public static void Print(string habit, int days)
    {
        Console.WriteLine("  run   minutes   old height after   office            followers   managers   objects   listeners   MB");
        using var run = new BotRun(BotOptions.Parse(["--bot", habit, "--days", $"{days}"]));
        run.Report.OnReset = Write;
        run.Play();
    }

    private static void Write(BotReset reset)
    {
        var run = string.Create(CultureInfo.InvariantCulture,
            $"{reset.Name,5}{reset.Seconds / 60.0,10:0.0}{reset.Campaign.RegainShare,19:0.00}{reset.Campaign.Height,9}{reset.Followers,21}");
        var leftovers = string.Create(CultureInfo.InvariantCulture,
            $"{ManagerSingletons.instances.Count,11}{World.Current.Roots.Sum(CountObjects),10}{CountListeners(),12}{GC.GetTotalMemory(forceFullCollection: true) / 1048576.0,5:0}");
        Console.WriteLine(run + leftovers);
    }

    private static int CountObjects(SceneObject root) => 1 + root.Children.Sum(CountObjects);

    /// <summary>Those of the managers, and of everything static.</summary>
    private static int CountListeners() => s_listeners.Sum(field => field.IsStatic
        ? CountOf(field, null)
        : ((IEnumerable)ManagerSingletons.instances).Cast<object>().Where(field.DeclaringType!.IsInstanceOfType).Sum(manager => CountOf(field, manager)));

    private static int CountOf(FieldInfo field, object? owner) =>
        field.GetValue(owner) is { } callbacks ? (int)callbacks.GetType().GetProperty("Count")!.GetValue(callbacks)! : 0;
}
