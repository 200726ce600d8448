using Engine;

/// <summary>Moves another device for a driver who decides as with keys: as fast as people do, and never quite to the place that they mean.</summary>
internal abstract class Hand
{
    private float m_aim, m_place;

    /// <summary>How often in a second the hand could go from the middle to where the kart steers fully.</summary>
    protected abstract float Speed { get; }

    /// <returns>Nobody for the keys, which need no other hand.</returns>
    public static Hand? For(string device) => device switch
    {
        "keys" => null,
        "mouse" => new PointerHand(isFinger: false),
        "finger" => new PointerHand(isFinger: true),
        "stick" => new StickHand(),
        _ => throw new ArgumentException($"Nobody drives by '{device}'."),
    };

    /// <summary>Does what the key would do.</summary>
    public void Press(KeyCode key, bool down)
    {
        if (key == KeyCode.Space)
        {
            Fire(down);
        }
        else
        {
            m_aim = Aim(!down ? 0 : key == KeyCode.RightArrow ? 1 : -1);
        }
    }

    /// <summary>To be called in each frame of the race.</summary>
    public void Move() => Steer(m_place = Maths.MoveTowards(m_place, m_aim, Speed * Time.Delta));

    public virtual void LetGo() => Steer(m_place = m_aim = 0);

    /// <summary>The place that the hand comes to when it means the middle, 0, or a side, 1 or -1.</summary>
    protected abstract float Aim(int side);

    protected abstract void Steer(float place);

    protected abstract void Fire(bool down);
}
