namespace Corvane.Ui.Binding;

/// <summary>A glue document of <c>content/glue</c>, read once for all who use it.</summary>
public sealed class GlueData
{
    private static readonly Dictionary<string, GlueData> s_read = [];

    private GlueData(JSONGlue document) => JSONGlue = document;

    public JSONGlue JSONGlue { get; }

    public static GlueData Find(string name)
    {
        if (!s_read.TryGetValue(name, out GlueData? data))
        {
            string file = Path.Combine(Paths.Shipped, "glue", Path.GetFileName(name) + ".json");
            data = new GlueData(File.Exists(file) && JSONSerializer.Decode<JSONGlue>(File.ReadAllText(file)) is { } document ? document : throw new FormatException($"there is no glue document '{name}'"));
            s_read.Add(name, data);
        }
        return data;
    }
}
