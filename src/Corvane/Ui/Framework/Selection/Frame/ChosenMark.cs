namespace Corvane.Ui.Framework;

/// <summary>Marks what is chosen with the look of the selection's frame, and waits for that one while it is on its way here: players see one frame that moves.</summary>
public sealed class ChosenMark : Component
{
    private Selectable m_control = null!;

    protected override void Awake() => m_control = GetComponentInParent<Selectable>()!;

    protected override void OnEnable() => WaitForFrame();

    protected override void LateUpdate() => WaitForFrame();

    private void WaitForFrame() => GetComponent<Image>()!.Enabled = QXSelectableController.Instance.OrNull()?.IsFrameComingTo(m_control) != true;
}
