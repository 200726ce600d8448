namespace Engine;

/// <summary>What the values of a <see cref="Gauge"/> are.</summary>
public enum GaugeUnit { Undefined, Nanoseconds, Bytes, Count, Percent, Hertz }
