namespace Corvane.Race.Track;

/// <summary>The splines before and after one, with which its ends shall run together.</summary>
public sealed record AdditionalData(BaseSpline? m_previousSpline, BaseSpline? m_nextSpline);
