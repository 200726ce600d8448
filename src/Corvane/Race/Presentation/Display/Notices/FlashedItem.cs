using System.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Something of the race display that is shown for a moment: it grows and fades as two curves say.</summary>
public abstract class FlashedItem
{
    private readonly RectTransform m_rectTransform = null!;
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly bool m_animateScale;

    /// <summary>Shows the item; the whole of both curves passes in the given time, however long they are.</summary>
    public IEnumerator Show(float seconds, AnimationCurve alpha, AnimationCurve scale)
    {
        m_canvasGroup.SceneObject.SetActive(true);
        for (float timer = 0; timer <= seconds; timer += Time.UnscaledDelta)
        {
            m_canvasGroup.Alpha = alpha.Evaluate(timer / seconds * alpha.LastTime);
            if (m_animateScale)
            {
                m_rectTransform.LocalScale = new Vector3(new Vector2(scale.Evaluate(timer / seconds * scale.LastTime)), 0);
            }
            yield return null;
        }
        m_canvasGroup.SceneObject.SetActive(false);
    }
}
