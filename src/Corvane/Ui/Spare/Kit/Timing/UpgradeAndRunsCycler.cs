/*
 * Both setters store what is wanted and, while the component is active, let CheckForSwapNecessity
 * bring the labels in line; OnEnable catches up on what was stored meanwhile. With one label
 * wanted or none, they are simply set. With both, the Swap routine alternates them in real time
 * until a later check or OnDisable stops it.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Shows two labels in one place: each alone while only one is wanted, else by turns.</summary>
public sealed class UpgradeAndRunsCycler : Component
{
    private readonly float m_secondsBetweenSwaps = 1;
    private readonly SceneObject m_runsLabel = null!;
    private readonly SceneObject m_upgradeLabel = null!;
    private bool m_runsLabelActive;
    private bool m_upgradeLabelActive;
    private Routine? m_swapRoutine;

    public bool RunsLabelVisible
    {
        get => m_runsLabelActive;
        set => Change(ref m_runsLabelActive, value);
    }

    public bool UpgradeLabelVisible
    {
        get => m_upgradeLabelActive;
        set => Change(ref m_upgradeLabelActive, value);
    }

    protected override void OnEnable() => CheckForSwapNecessity();

    protected override void OnDisable() => StopRoutine(m_swapRoutine);

    private void Change(ref bool label, bool isVisible)
    {
        label = isVisible;
        if (IsActiveAndEnabled)
        {
            CheckForSwapNecessity();
        }
    }

    private void CheckForSwapNecessity()
    {
        bool areBothWanted = m_runsLabelActive && m_upgradeLabelActive;
        // A swap under way goes on undisturbed, so setting a label to true again does not start
        // its turn over.
        if (areBothWanted && m_swapRoutine is { IsDone: false })
        {
            return;
        }
        StopRoutine(m_swapRoutine);
        m_runsLabel.SetActive(m_runsLabelActive);
        // The runs label has the first turn when both are wanted, so this one stays hidden until
        // Swap shows it.
        m_upgradeLabel.SetActive(m_upgradeLabelActive && !areBothWanted);
        if (areBothWanted && SceneObject.ActiveInHierarchy)
        {
            m_swapRoutine = StartRoutine(Swap());
        }
    }

    private IEnumerator Swap()
    {
        var wait = new WaitForRealSeconds(m_secondsBetweenSwaps);
        // Begins with false because the runs label is already seen during the first wait: at 1
        // second a turn, the upgrade label comes after 1 second and the runs label again after 2.
        for (bool showsRuns = false; ; showsRuns = !showsRuns)
        {
            yield return wait;
            m_runsLabel.SetActive(showsRuns);
            m_upgradeLabel.SetActive(!showsRuns);
        }
    }
}
