namespace Corvane.Ui.Binding;

/// <summary>A step between the values that views publish and the controls that show them: it looks at its inputs anew whenever one changes.</summary>
public abstract class BinderNode : Component
{
    private readonly Action m_onValueChanged;
    private BindReference[]? m_inputs;

    protected BinderNode() => m_onValueChanged = TryRefresh;

    private BindReference[] Inputs => m_inputs ??= BindingUtils.InputsOf(this);

    /// <summary>Reads the inputs and writes the result; comes at each change, and when the node is switched on.</summary>
    protected abstract void Refresh();

    protected override void OnEnable()
    {
        foreach (BindReference input in Inputs)
        {
            input.GetIBindable()?.AddListener(m_onValueChanged);
        }
        TryRefresh();
    }

    protected override void OnDisable()
    {
        foreach (BindReference input in Inputs)
        {
            input.GetIBindable()?.RemoveListener(m_onValueChanged);
        }
    }

    /// <summary>Reads and writes anew if the node is at work; for what changes beside its inputs.</summary>
    protected void RefreshIfActive()
    {
        if (IsActiveAndEnabled)
        {
            TryRefresh();
        }
    }

    private void TryRefresh()
    {
        try
        {
            Refresh();
        }
        catch (Exception failure)
        {
            BindingUtils.LogFailure(this, failure);
        }
    }
}
