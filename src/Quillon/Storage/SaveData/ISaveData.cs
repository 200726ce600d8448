namespace Quillon;

/// <summary>A whole save as one object. Each writing stamps it.</summary>
public interface ISaveData<in TSaveData> : IResolvable<TSaveData>
{
    /// <summary>The version of the game that wrote it.</summary>
    string GameVersion { get; set; }

    /// <summary>When it was written, in ticks of universal time.</summary>
    long SaveTime { get; set; }
}
