using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>A payload that is read from JSON.</summary>
public abstract class PayloadJSON : IPayload<IJsonObject?>
{
    public abstract string GetIdentifier();

    public abstract void UpdateData(IJsonObject? newData);

    /// <summary>Reads a list of texts. Whatever is no text is told, and left out.</summary>
    protected static bool TryGetStringArray(JSONHashtable json, string identifier, [NotNullWhen(true)] ref List<string>? strings)
    {
        strings?.Clear();
        if (!json.TryGetArray(identifier, out JSONArray? array))
        {
            return false;
        }
        strings ??= [];
        for (int i = 0; i < array!.Count; i++)
        {
            if (array.TryGetStringFromIndex(i, out string? text) && text is not null)
            {
                strings.Add(text);
            }
            else
            {
                QXOutput.LogError($"Failed to convert {array[i]} to a string entry from a received JSONArray.");
            }
        }
        return true;
    }
}
