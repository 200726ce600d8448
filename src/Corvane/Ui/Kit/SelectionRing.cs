using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Draws the eye to what is selected: the ring closes around it and breathes slowly.</summary>
public sealed class SelectionRing : Component
{
    private readonly float m_from = 1.06f;
    private readonly float m_seconds = 0.09f;
    private readonly float m_breath = 1.2f;
    private readonly float m_faintest = 0.75f;

    protected override void OnEnable() => StartRoutine(Live());

    private IEnumerator Live()
    {
        Image image = GetComponent<Image>()!;
        image.Colour = Colour.White;
        for (float time = 0; time < m_seconds; time += Time.UnscaledDelta)
        {
            Transform.LocalScale = new Vector3(float.Lerp(m_from, 1, EaseUtilities.OutCubic(time / m_seconds)));
            yield return null;
        }
        Transform.LocalScale = Vector3.One;
        for (float time = 0; ; time += Time.UnscaledDelta)
        {
            float faded = (1 - MathF.Cos(time / m_breath * MathF.Tau)) / 2;
            image.Colour = Colour.White with { A = float.Lerp(1, m_faintest, faded) };
            yield return null;
        }
    }
}
