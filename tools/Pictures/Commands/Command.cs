using System.Globalization;
using System.Numerics;

namespace Pictures.Commands;

/// <summary>Something that can be asked of the game that is looked at.</summary>
/// <param name="Usage">As it is written, with an example or a word in place of the value: "wait=SECONDS".</param>
/// <param name="Help">What it does.</param>
/// <param name="Run">Does it, with what stands behind the equals sign.</param>
internal sealed record Command(string Usage, string Help, Action<Stage, string> Run)
{
    public string Name { get; } = Usage.Split('=')[0];

    public static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    public static Vector2 Point(string text) => new((float)Number(text.Split(',')[0]), (float)Number(text.Split(',')[1]));

    /// <summary>The value of this name; whoever writes another one is told all that there are.</summary>
    public static T Named<T>(string name) where T : struct, Enum =>
        Enum.TryParse(name, out T value) ? value : throw new UnknownNameException(name, Enum.GetNames<T>());

    public override string ToString() => $"{Usage,-25} {Help}";
}
