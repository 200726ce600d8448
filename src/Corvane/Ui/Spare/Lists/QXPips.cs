/*
 * SetupPips replaces the row with fresh copies of the prefab and lights the one at activePipIndex.
 * Next and Previous then move the light through MoveTo, with m_current remembering where it is.
 */
namespace Corvane.Ui.Lists;

/// <summary>A row of pips, one for each page or entry, of which one is lit.</summary>
public sealed class QXPips : Component
{
    private readonly QXPipsElement m_pipsElementPrefab = null!;
    private readonly List<QXPipsElement> m_pips = [];
    private int m_current;

    public void SetupPips(int pipCount, int activePipIndex)
    {
        DestroyPips();
        for (int i = 0; i < pipCount; i++)
        {
            QXPipsElement pip = Instantiate(m_pipsElementPrefab, Transform);
            pip.SceneObject.SetActive(true);
            pip.Initialise(i == activePipIndex);
            m_pips.Add(pip);
        }
        m_current = activePipIndex;
    }

    public void DestroyPips()
    {
        m_pips.ForEach(static pip => Destroy(pip.SceneObject));
        // With the list empty MoveTo does nothing, so Next and Previous cannot reach a destroyed
        // pip.
        m_pips.Clear();
    }

    public void Next() => MoveTo(m_current + 1);

    public void Previous() => MoveTo(m_current - 1);

    private void MoveTo(int pip)
    {
        // A step beyond either end is ignored, not wrapped: in a row of 3, Next at index 2 changes
        // nothing.
        if (pip >= 0 && pip < m_pips.Count)
        {
            m_pips[m_current].SetLit(false);
            m_pips[pip].SetLit(true);
            m_current = pip;
        }
    }
}
