namespace Quillfen;

/// <summary>What one run of the program remembers, however often the game in it starts anew.</summary>
sealed class RunMemory
{
    static RunMemory? s_current;

    readonly World m_world = World.Current;

    public static RunMemory current => s_current?.m_world == World.Current ? s_current : s_current = new();

    /// <summary>The operators have heard that somebody plays.</summary>
    public bool hasToldOfStart;

    /// <summary>Tickets that the backend gave and then didn't accept, one after the other.</summary>
    public int refusedTickets;

    /// <summary>Until then it needn't be asked again. Seconds since the program started.</summary>
    public float refusedUntil;
}
