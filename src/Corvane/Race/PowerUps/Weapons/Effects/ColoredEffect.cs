namespace Corvane.Race.PowerUps;

/// <summary>Colours that run from the first to the last while a weapon lasts, others for one that has a target.</summary>
public abstract class ColoredEffect
{
    private readonly Colour m_startIdleColor = Colour.White;
    private readonly Colour m_endIdleColor = Colour.White;
    private readonly Colour m_startHitColor = Colour.White;
    private readonly Colour m_endHitColor = Colour.White;

    public abstract void Disperse(bool hasTarget, float progress);

    protected Colour GetEffectColor(bool hasTarget, float progress) =>
        hasTarget ? Colour.Lerp(m_startHitColor, m_endHitColor, progress) : Colour.Lerp(m_startIdleColor, m_endIdleColor, progress);
}
