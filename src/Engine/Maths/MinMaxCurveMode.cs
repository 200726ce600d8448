namespace Engine;

/// <summary>How a <see cref="MinMaxCurve"/> gives its values.</summary>
public enum MinMaxCurveMode { Constant, Curve, TwoCurves, TwoConstants }
