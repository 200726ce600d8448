using Tarvo.Enums;
using Record = ClientDataApi.BoostCameraDefinition;

namespace Corvane.Data.Racing;

/// <summary>How the camera is pushed by one kind of boost: it swings up, settles, holds and lets go.</summary>
public sealed class BoostCameraDefinition(Record record) : DataDefinition<BoostCameraTypes, BoostCameraDefinition>
{
    public BoostCameraTypes BoostCameraType => record.BoostCameraTypes;

    /// <summary>Seconds of each part.</summary>
    public float Attack => record.Attack;

    public float Decay => record.Decay;

    public float Release => record.Release;

    /// <summary>The strength that is held.</summary>
    public float Sustain { get; } = record.Amplitude * record.Sustain;

    public EaseCurve AttackEasing { get; } = new(record.Attack, 0, record.Amplitude, record.AttackEasing);

    public EaseCurve DecayEasing { get; } = new(record.Decay, record.Amplitude, record.Amplitude * record.Sustain, record.DecayEasing);

    public EaseCurve ReleaseEasing { get; } = new(record.Release, 1, 0, record.ReleaseEasing);

    /// <summary>It lets go by itself.</summary>
    public bool OneShot => record.OneShot;
}
