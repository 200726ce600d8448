namespace Engine;

/// <summary>The project's 32 layers by name, and which of them meet.</summary>
public static class Layers
{
    public const int Count = 32;

    private static readonly string[] s_names = new string[Count];
    private static readonly uint[] s_meets = new uint[Count];

    static Layers() => Array.Fill(s_meets, uint.MaxValue);

    public static void SetName(int layer, string name) => s_names[layer] = name;

    /// <summary>The number of a layer, or -1.</summary>
    public static int Find(string name) => Array.IndexOf(s_names, name);

    public static string NameOf(int layer) => s_names[layer] ?? "";

    /// <summary>A mask of some layers; names that do not exist are errors of the caller.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        int mask = 0;
        foreach (string name in names)
        {
            int layer = Find(name);
            mask |= layer >= 0 ? 1 << layer : throw new ArgumentException($"There is no layer '{name}'", nameof(names));
        }
        return mask;
    }

    public static bool Meet(int a, int b) => (s_meets[a] & (1u << b)) != 0;

    public static void SetMeet(int a, int b, bool meet)
    {
        s_meets[a] = meet ? s_meets[a] | (1u << b) : s_meets[a] & ~(1u << b);
        s_meets[b] = meet ? s_meets[b] | (1u << a) : s_meets[b] & ~(1u << a);
    }
}
