using System.Text.Json;
using System.Text.Json.Serialization;
using Protocol.Generator;
using Tarvo.Enums;

namespace Server.Game;

/// <summary>What the server alone needs to know: what quests and events count, when events run, and which boxes races bring.</summary>
public sealed record OnlineSettings(
    IReadOnlyDictionary<Quests, QuestCount> Quests, IReadOnlyDictionary<Events, EventCount> Events, EventCalendar Calendar, IReadOnlyList<ChestCategory> VictoryBoxes, int RingsForACoin)
{
    private static readonly JsonSerializerOptions s_options = new() { ReadCommentHandling = JsonCommentHandling.Skip, Converters = { new EventNames(), new JsonStringEnumConverter() } };

    public static OnlineSettings Read(string file) => JsonSerializer.Deserialize<OnlineSettings>(File.ReadAllBytes(file), s_options)!;

    /// <summary>Events may have names that only the content knows.</summary>
    private sealed class EventNames : JsonConverter<Events>
    {
        public override Events Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => (Events)Hashes.OfMember(reader.GetString()!);

        public override Events ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => Read(ref reader, typeToConvert, options);

        public override void Write(Utf8JsonWriter writer, Events value, JsonSerializerOptions options) => throw new NotSupportedException("The settings are only read");
    }
}
