namespace Corvane.Ui.Kit;

/// <summary>Shows one of two things.</summary>
public abstract class DualStateSwitch : Component
{
    private readonly SceneObject m_stateFalse = null!;
    private readonly SceneObject m_stateTrue = null!;
    private bool m_isAwake;

    /// <summary>Looks anew. Before the switch wakes up there is nothing yet to show.</summary>
    public void Evaluate()
    {
        if (!m_isAwake)
        {
            return;
        }
        bool state = EvaluateState();
        m_stateTrue.SetActive(state);
        m_stateFalse.SetActive(!state);
    }

    protected override void Awake()
    {
        m_isAwake = true;
        Evaluate();
    }

    protected abstract bool EvaluateState();
}
