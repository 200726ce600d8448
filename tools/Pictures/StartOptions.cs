using System.Globalization;

namespace Pictures;

/// <summary>How the game begins: what stands anywhere among the commands and holds from the first picture on.</summary>
internal sealed class StartOptions(IReadOnlyList<(string Name, string Value)> given)
{
    public const string Listen = "listen";

    private static readonly Dictionary<string, string> s_options = new()
    {
        ["size"] = "size=1280x960             another size of the picture",
        ["online"] = "online                    the game has a server of its own and begins as a new player's; time runs as on the wall",
        ["games"] = "games                     the server of an online game knows other games, which are made up",
        ["begin"] = "begin                     the first command meets the game as it begins for a new player",
        ["kept"] = "kept=FOLDER               an online game and its server keep their files there, and begin with what they find",
        [Listen] = "listen                    reads further commands from the input when those given are done, while the game runs on",
        ["fault"] = "fault=PATH,NAME           the server of an online game fails once, such as /accounts/login,Ban",
    };

    public static IEnumerable<string> Help => s_options.Values;

    public bool IsOnline => given.Any(option => option.Name == "online");

    public bool HasOtherGames => given.Any(option => option.Name == "games");

    public bool IsSeenFromTheStart => given.Any(option => option.Name == "begin");

    /// <summary>What the server does wrong once, as in "/accounts/login,Ban"; null for nothing.</summary>
    public string? Fault => given.FirstOrDefault(option => option.Name == "fault").Value;

    /// <summary>Where game and server keep their files; null for nowhere.</summary>
    public string? Kept => given.FirstOrDefault(option => option.Name == "kept").Value;

    public (int Width, int Height) Size
    {
        get
        {
            string[] size = (given.FirstOrDefault(option => option.Name == "size").Value ?? "1280x720").Split('x');
            return (int.Parse(size[0], CultureInfo.InvariantCulture), int.Parse(size[1], CultureInfo.InvariantCulture));
        }
    }

    public static bool Has(string name) => s_options.ContainsKey(name);
}
