using Perfolizer.Horology;
using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Diagnosers;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Bandwagon.Bench;

// dotnet run -c Release --project bench                          what the game promises, beside what it does
// dotnet run -c Release --project bench -- start                 only how soon the program is there
// dotnet run -c Release --project bench -- board                 only how soon a place among all rivals is found
// dotnet run -c Release --project bench -- screens               only what opening each screen costs
// dotnet run -c Release --project bench -- screens 1600x900      the same in a window of that size
// dotnet run -c Release --project bench -- wide                  only what three pages side by side cost
// dotnet run -c Release --project bench -- first                 only what a newcomer sees
// dotnet run -c Release --project bench -- saves                 only what saving costs
// dotnet run -c Release --project bench -- balance 8 21          how fast players with different habits get on, and what a month brings; eight of each, with the seeds from 21 on
// dotnet run -c Release --project bench -- events 4              what a week at each live event brings to whom; four of each
// dotnet run -c Release --project bench -- runs green 1          one game through many resets: how long each run takes, and what it leaves behind
// dotnet run -c Release --project bench -- --filter '*'          every piece of code that is measured by itself
// dotnet run -c Release --project bench -- --filter '*Amount*'   one class of them
switch (args)
{
    case []:
        Budgets.Print();
        break;
    case ["start"]:
        Budgets.PrintStart();
        break;
    case ["board"]:
        Budgets.PrintBoard();
        break;
    case ["screens"]:
        Budgets.PrintScreens();
        break;
    case ["screens", var size]:
        Budgets.PrintScreens(size);
        break;
    case ["wide"]:
        Budgets.PrintWide();
        break;
    case ["first"]:
        Budgets.PrintFirstSteps();
        break;
    case ["saves"]:
        Budgets.PrintSaves();
        break;
    case ["balance", .. var rest]:
        var (players, first) = (rest is [var number, ..] ? int.Parse(number) : 3, rest is [_, var one, ..] ? int.Parse(one) : 1);
        BalanceTable.Print(players, first);
        MonthTable.Print(players, first);
        break;
    case ["events", .. var rest]:
        EventTable.Print(rest is [var count, ..] ? int.Parse(count) : 3);
        break;
    case ["runs", .. var rest]:
        RunsTable.Print(rest is [var habit, ..] ? habit : "casual", rest is [_, var seed, ..] ? int.Parse(seed) : 1);
        break;
    default:
        MeasureCode(args);
        break;
}

static void MeasureCode(string[] args)
{
    var config = new ManualConfig()
        .AddJob(Job.ShortRun.WithIterationTime(TimeInterval.FromMilliseconds(100)).WithToolchain(new InProcessEmitToolchain(new())))
        .AddDiagnoser(MemoryDiagnoser.Default)
        .AddLogicalGroupRules(BenchmarkLogicalGroupRule.ByCategory, BenchmarkLogicalGroupRule.ByParams)
        .AddColumnProvider(DefaultColumnProviders.Instance)
        .HideColumns(Column.Error, Column.StdDev, Column.RatioSD, Column.Gen0, Column.Gen1, Column.Gen2, Column.AllocRatio)
        .AddLogger(ConsoleLogger.Default)
        .WithArtifactsPath(Path.Combine(Path.GetTempPath(), "bandwagon-bench"));
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
}
