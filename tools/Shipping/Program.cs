namespace Bandwagon.Shipping;

/// <summary>Makes what lies beside the game where it is shipped. Its project calls it: see Shipping.targets there.</summary>
public static class Program
{
    public static int Main(string[] args)
    {
        switch (args)
        {
            case ["icons", var folder]:
                Icons.Write(folder);
                return 0;
            case ["licences", var files, var to, var title]:
                Licences.Write(File.ReadAllLines(files), to, title);
                return 0;
            default:
                Console.Error.WriteLine("""
                    Shipping icons FOLDER                the game's icon as each system likes it
                    Shipping licences FILES TO TITLE     the licences of the packages from which these files come, a path a line
                    """);
                return 2;
        }
    }
}
