namespace Quillon;

/// <summary>Which step of a frame drives something. The values are the hashes of the names.</summary>
public enum UpdateOn
{
    None = -1225125244,
    Update = -1759376127,
    FixedStepUpdate = 1412452069,
    LateFrameUpdate = 757524771,
}
