using System.Text.Json;
using System.Text.Json.Serialization;
using Protocol.Generator;
using Tarvo.Enums;

namespace Server.Game;

/// <summary>What the server alone needs to know: what quests and events count, when events run, which boxes races bring, and what stands on the boards.</summary>
public sealed record OnlineSettings(
    IReadOnlyDictionary<Quests, QuestCount> Quests, IReadOnlyDictionary<Events, EventCount> Events, EventCalendar Calendar, IReadOnlyList<ChestCategory> VictoryBoxes, int RingsForACoin,
    IReadOnlyList<TrialCourse> TrialCourses, BoardPlans Boards, BeginnersPace Beginners)
{
    private static readonly JsonSerializerOptions s_options = new() { ReadCommentHandling = JsonCommentHandling.Skip, Converters = { new ContentNames<Events>(), new ContentNames<Tracks>(), new JsonStringEnumConverter() } };

    public static OnlineSettings Read(string file) => JsonSerializer.Deserialize<OnlineSettings>(File.ReadAllBytes(file), s_options)!;

    /// <summary>Events and courses may have names that only the content knows.</summary>
    private sealed class ContentNames<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => (T)Enum.ToObject(typeof(T), Hashes.OfMember(reader.GetString()!));

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => Read(ref reader, typeToConvert, options);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException("The settings are only read");
    }
}
