/*
 * Pairs an object reference with a Guid kept in two forms: the property that callers read and a
 * text field for storage. Serialize copies the property into the text and OnAfterLoad parses it
 * back, so Serialize has to run before the pair is stored.
 */
using Quillon.Editing;

namespace Quillon.Objects;

/// <summary>An engine object with an identifier, by which data can name it that must not hold the object itself.</summary>
public sealed class EngineObjectWithGuid(EngineObject? objectReference, Guid guid) : IEquatable<EngineObjectWithGuid>, IAfterLoad, IButtonReceiver
{
    [Button(replaceField: false, "Regenerate Guid")]
    private string m_serialisedGuid = "";
    private readonly EngineObject? m_objectReference = objectReference;

    public EngineObjectWithGuid(EngineObject? objectReference)
        : this(objectReference, Guid.NewGuid())
    {
    }

    private EngineObjectWithGuid()
        : this(null)
    {
    }

    public Guid Guid { get; private set; } = guid;

    public EngineObject? Object => m_objectReference;

    public void Deconstruct(out Guid guid, out EngineObject? objectReference) => (guid, objectReference) = (Guid, m_objectReference);

    /// <summary>
    /// Both halves must match: one object under two different Guids makes two unequal pairs.
    /// </summary>
    public bool Equals(EngineObjectWithGuid? other) => other is not null && m_objectReference == other.m_objectReference && Guid == other.Guid;

    public override bool Equals(object? obj) => Equals(obj as EngineObjectWithGuid);

    public override int GetHashCode() => HashCode.Combine(m_objectReference, Guid);

    /// <summary>Writes the identifier as text, for whoever stores the pair.</summary>
    public void Serialize() => m_serialisedGuid = Guid.ToString();

    void IAfterLoad.OnAfterLoad()
    {
        if (Guid.TryParse(m_serialisedGuid, out Guid stored))
        {
            Guid = stored;
            return;
        }
        // Text that does not parse still leaves the pair with a usable Guid, but data that names
        // the former one no longer matches it.
        Guid = Guid.NewGuid();
        QXOutput.LogError($"Unable to parse Guid: {m_serialisedGuid} A new Guid has been assigned: {Guid}");
    }

    void IButtonReceiver.OnButtonClick(string fieldName) => Guid = Guid.NewGuid();
}
