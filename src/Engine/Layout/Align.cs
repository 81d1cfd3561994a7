namespace Bandwagon.Engine;

/// <summary>Where something stands in room that is larger than it.</summary>
public enum Align
{
    Start,
    Centre,
    End,

    /// <summary>It takes all the room.</summary>
    Stretch,
}
