using System.Runtime.Loader;
using Bandwagon.Bench;
using Bandwagon.Engine;

/// <summary>.NET calls it as the game begins, when DOTNET_STARTUP_HOOKS names this assembly.</summary>
internal static class StartupHook
{
    public static void Initialize()
    {
        // The game doesn't know what else this assembly leans on.
        var folder = Path.GetDirectoryName(typeof(StartupHook).Assembly.Location)!;
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            Path.Combine(folder, name.Name + ".dll") is var file && File.Exists(file) ? context.LoadFromAssemblyPath(file) : null;
        Log.Written += Clicker.IsCalled ? Clicker.Begin : PageTurner.IsCalled ? PageTurner.Begin : TourGuide.Begin;
    }
}
