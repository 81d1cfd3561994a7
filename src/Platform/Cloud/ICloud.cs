namespace Bandwagon.Platform;

/// <summary>
/// The backend behind the game, on this computer or far away: accounts with their records, what the operator says to all, functions, events and boards.
/// </summary>
public interface ICloud
{
    /// <summary>Answers a question, or throws a <see cref="CloudException"/>. It takes its time, so it is asked away from the main thread.</summary>
    /// <param name="request">The question.</param>
    /// <param name="ticket">What the last login gave to the player; "" before.</param>
    TAnswer Answer<TAnswer>(CloudRequest<TAnswer> request, string ticket) where TAnswer : class;
}
