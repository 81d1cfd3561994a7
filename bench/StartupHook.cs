using Bandwagon.Bench;
using Bandwagon.Engine;

/// <summary>.NET calls it as the game begins, when DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize() => Log.Written += TourGuide.Begin;
}
