using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using ClientDataApi;
using StateServerApi;

namespace ContentBuilder.Records;

/// <summary>Shows the content of a built data file as text.</summary>
internal static class BlobPrinter
{
    private static readonly JsonSerializerOptions s_json = new()
    {
        Converters = { new JsonStringEnumConverter() },
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        IgnoreReadOnlyProperties = true,
        WriteIndented = true,
    };

    public static void Print(string file)
    {
        byte[] blob = File.ReadAllBytes(file);
        object content = Path.GetFileNameWithoutExtension(file) switch
        {
            "game_definitions" => GameDefinitions.decode(blob),
            "default_player_state" => PlayerState.decode(blob),
            _ => LocalisationDefinitions.decode(blob),
        };
        Console.WriteLine(JsonSerializer.Serialize(content, content.GetType(), s_json));
    }
}
