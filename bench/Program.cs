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
// dotnet run -c Release --project bench -- screens               only what opening each screen costs
// dotnet run -c Release --project bench -- balance 8              how fast players with different habits get on, eight of each
// dotnet run -c Release --project bench -- runs green 1          one game through many resets: how long each run takes, and what it leaves behind
// dotnet run -c Release --project bench -- --filter '*'          every piece of code that is measured by itself
// dotnet run -c Release --project bench -- --filter '*Amount*'   one class of them
if (args.Length == 0)
{
    Budgets.Print();
    return;
}
if (args[0] == "screens")
{
    Budgets.PrintScreens();
    return;
}
if (args[0] == "start")
{
    Budgets.PrintStart();
    return;
}
if (args[0] == "balance")
{
    BalanceTable.Print(args.Length > 1 ? int.Parse(args[1]) : 4);
    return;
}
if (args[0] == "runs")
{
    RunsTable.Print(args.Length > 1 ? args[1] : "casual", args.Length > 2 ? int.Parse(args[2]) : 1);
    return;
}
var config = new ManualConfig()
    .AddJob(Job.ShortRun.WithIterationTime(TimeInterval.FromMilliseconds(100)).WithToolchain(new InProcessEmitToolchain(new())))
    .AddDiagnoser(MemoryDiagnoser.Default)
    .AddLogicalGroupRules(BenchmarkLogicalGroupRule.ByCategory, BenchmarkLogicalGroupRule.ByParams)
    .AddColumnProvider(DefaultColumnProviders.Instance)
    .HideColumns(Column.Error, Column.StdDev, Column.RatioSD, Column.Gen0, Column.Gen1, Column.Gen2, Column.AllocRatio)
    .AddLogger(ConsoleLogger.Default)
    .WithArtifactsPath(Path.Combine(Path.GetTempPath(), "bandwagon-bench"));
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
