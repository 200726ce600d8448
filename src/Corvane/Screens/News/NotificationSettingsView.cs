using Corvane.Meta.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.News;

/// <summary>Lets the switch on which it sits say whether the player wants a kind of notices. It cannot be moved where the desktop shows none.</summary>
public sealed class NotificationSettingsView : Component
{
    private const float Switched = 1, Fixed = 0.5f;

    private readonly NotificationCategory m_targetCategory;

    /// <summary>What cannot be moved is paler.</summary>
    public Bindable<float> Alpha { get; } = new(Switched);

    protected override void Awake() =>
        GetComponent<QXToggleButton>()!.OnValueChanged.AddListener(on => NotificationManager.Instance.OrNull()?.SetCategoryEnabled(m_targetCategory, on));

    protected override void OnEnable()
    {
        QXToggleButton toggle = GetComponent<QXToggleButton>()!;
        toggle.IsOn = NotificationManager.Instance.OrNull()?.IsCategoryEnabled(m_targetCategory) == true;
        toggle.Interactable = NotificationManager.Desktop is not { IsPermissionGranted: false };
        Alpha.Value = toggle.Interactable ? Switched : Fixed;
    }
}
