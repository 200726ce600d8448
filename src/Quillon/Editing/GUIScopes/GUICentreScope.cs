namespace Quillon.Editing;

/// <summary>Centres what is drawn until its end, between left and right or between top and bottom.</summary>
public abstract class GUICentreScope : IDisposable
{
    private readonly bool m_enabled;

    protected GUICentreScope(bool isEnabled, bool isHorizontal)
    {
        m_enabled = isEnabled;
        if (m_enabled)
        {
            GUI.Layout?.BeginGroup(isHorizontal);
            GUI.Layout?.AddFlexibleSpace();
        }
    }

    public void Dispose()
    {
        if (m_enabled)
        {
            GUI.Layout?.AddFlexibleSpace();
            GUI.Layout?.EndGroup();
        }
    }
}
