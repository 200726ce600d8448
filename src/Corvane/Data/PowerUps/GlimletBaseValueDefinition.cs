using Tarvo.Enums;
using Record = ClientDataApi.GlimletBaseValuesDefinition;

namespace Corvane.Data.PowerUps;

/// <summary>One tuning value that all power-ups share.</summary>
public sealed class GlimletBaseValueDefinition(Record record) : DataDefinition<GlimletBaseValueType, GlimletBaseValueDefinition>
{
    public GlimletBaseValueType GlimletBaseValueType => record.GlimletBaseValueType;

    public float FloatValue => record.FloatValue;

    public bool BoolValue => record.BoolValue;
}
