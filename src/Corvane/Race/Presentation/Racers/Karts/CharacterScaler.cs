namespace Corvane.Race.Presentation;

/// <summary>Makes a racer smaller or larger. It changes only when more wanted it smaller than larger, or the other way round, and that turns.</summary>
public sealed class CharacterScaler
{
    private readonly Scaler? m_scaleUp;
    private readonly Scaler? m_scaleDown;
    private Scaler? m_activeScaler;

    /// <summary>How many more wanted it larger than smaller.</summary>
    private int m_stateBalance;

    public enum Type { ScaleUp, ScaleDown }

    public bool Enabled { get; set; }

    public void Initialise()
    {
        Enabled = true;
        Reset();
    }

    public void Reset()
    {
        m_stateBalance = 0;
        m_activeScaler.OrNull()?.Restore();
        m_activeScaler = null;
    }

    /// <summary>Whether the racer begins to change its size.</summary>
    public bool Play(Type type)
    {
        if (!Enabled)
        {
            return false;
        }
        int previous = m_stateBalance;
        m_stateBalance += type == Type.ScaleUp ? 1 : -1;
        if (!HasStateBalanceChanged(previous, m_stateBalance))
        {
            return false;
        }
        m_activeScaler.OrNull()?.Restore();
        m_activeScaler = type == Type.ScaleUp ? m_scaleUp : m_scaleDown;
        m_activeScaler.OrNull()?.Activate(reverse: false);
        return m_activeScaler != null;
    }

    public static bool HasStateBalanceChanged(int previous, int current) => previous == 0 || (previous < 0 && current >= 0) || (previous > 0 && current < 1);
}
