namespace Bandwagon.Engine;

/// <summary>The way a sound takes through the mixer. What goes straight to the master is touched by no mute of the player.</summary>
public enum AudioBus
{
    Master,
    Music,
    Effects,
}
