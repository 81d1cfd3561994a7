/*
 * Reads the command line as pairs of a name and a whole number, and answers whatever doesn't fit
 * with an exception that carries the usage text.
 */
using System.Globalization;

namespace Bandwagon.Drive;

/// <summary>What is to be tried, as it stands on the command line.</summary>
public sealed class DeviceOptions
{
    public const string Usage = """
        Tells random stories of people who play on several devices, while the backend fails and dawdles, and looks for play that is lost without a question.

          ./play --headless --devices N [--seed S] [--story I]

          --devices N     so many stories
          --seed S        other ones
          --story I       only this one of them
        """;

    public int Stories { get; private set; }
    public int Seed { get; private set; } = 1;
    /// <summary>
    /// Null if no story was named, since 0 is a number that can be given.
    /// </summary>
    public int? Story { get; private set; }

    /// <summary>Throws an <see cref="ArgumentException"/> that tells what is wrong.</summary>
    public static DeviceOptions Parse(string[] args)
    {
        var options = new DeviceOptions();
        // The switch without a number has to go before the pairing, or it would shift the pairs. A
        // name left without a number makes a chunk of one, which is refused below.
        foreach (var pair in args.Where(arg => arg != "--headless").Chunk(2))
        {
            // NumberStyles.None admits digits only, so -1 is refused.
            if (pair is not [var name, var text] || !int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
                throw new ArgumentException(Usage);
            if (name == "--devices")
                options.Stories = number;
            else if (name == "--seed")
                options.Seed = number;
            else if (name == "--story")
                options.Story = number;
            else
                throw new ArgumentException(Usage);
        }
        return options;
    }
}
