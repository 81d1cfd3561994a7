namespace Bandwagon.Platform;

/// <summary>Asks the player once, and only when there is something to ask about, what the sponsors may remember.</summary>
/// <param name="isDue">Whether this is the moment to ask.</param>
/// <param name="ask">Shows the form, and hands over the answer; null if it was left without one, and then it comes again.</param>
/// <param name="answer">What was answered, now or in an earlier run; null before.</param>
/// <param name="keep">Remembers the answer; null forgets it.</param>
/// <param name="later">Runs work on the next frame.</param>
public sealed class LocalConsent(Func<bool> isDue, Action<Action<bool?>> ask, Func<bool?> answer, Action<bool?> keep, Action<Action> later)
{
    public bool IsGiven => answer() == true;

    /// <summary>Shows the form if it is due, and calls back in any case.</summary>
    public void ShowFormIfRequired(Action done)
    {
        if (answer() is not null || !isDue())
            later(done);
        else
            ask(said => later(() =>
            {
                if (said is not null)
                    keep(said);
                done();
            }));
    }

    public void Reset() => keep(null);
}
