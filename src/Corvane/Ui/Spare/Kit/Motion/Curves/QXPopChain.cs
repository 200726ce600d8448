/*
 * Starts one routine for each link, each waiting a little longer than the one before and then
 * calling the link's own Pop. Hiding needs no routine: it switches the links' objects off
 * together, provided m_allowDisableOnHide is set.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Lets several elements pop in one after the other.</summary>
public sealed class QXPopChain : QXPop
{
    private readonly QXPop[] m_popTarget = [];
    private readonly float m_chainDuration = 0.15f;
    private readonly bool m_startChainOnEnable;
    private readonly bool m_allowDisableOnHide = true;

    public void PopShowChain()
    {
        for (int i = 0; i < m_popTarget.Length && SceneObject.ActiveInHierarchy; i++)
        {
            // Three links and 0.15 seconds give waits of 0, 0.05 and 0.1, so the last wait ends
            // before m_chainDuration is over.
            StartRoutine(PopLater(m_popTarget[i], i * m_chainDuration / m_popTarget.Length));
        }
    }

    /// <summary>Takes all of them away at once.</summary>
    public void PopHideChain()
    {
        if (m_allowDisableOnHide)
        {
            Array.ForEach(m_popTarget, link => link.SceneObject.SetActive(false));
        }
    }

    protected override void OnEnable()
    {
        if (m_startChainOnEnable)
        {
            PopShowChain();
        }
    }

    private static IEnumerator PopLater(QXPop link, float seconds)
    {
        yield return RoutineUtils.WaitForRealSeconds(seconds);
        link.Pop();
    }
}
