namespace Corvane.Ui.Kit;

/// <summary>Shows one of two things.</summary>
public abstract class DualStateSwitch : Component
{
    private readonly SceneObject m_stateFalse = null!;
    private readonly SceneObject m_stateTrue = null!;

    public void Evaluate()
    {
        bool state = EvaluateState();
        m_stateTrue.SetActive(state);
        m_stateFalse.SetActive(!state);
    }

    protected abstract bool EvaluateState();
}
