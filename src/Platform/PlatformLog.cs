namespace Bandwagon.Platform;

/// <summary>Where the services write what goes on in them. The game puts its own log behind it. No token and no key may ever come here.</summary>
public static class PlatformLog
{
    public static Action<string> Info { get; set; } = _ => { };

    public static Action<string> Warning { get; set; } = _ => { };
}
