using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Platform;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.News;

/// <summary>
/// Lets the switch on which it sits say whether the player wants a kind of notices: the one at the same place in the game's list of them. It cannot be moved
/// where the desktop shows none.
/// </summary>
public sealed class NotificationSettingsView : Component
{
    private const float Switched = 1, Fixed = 0.5f;

    /// <summary>Counts from 0. A switch beyond the end of the list is not there.</summary>
    private readonly int m_place;
    private NotificationCategory m_targetCategory;

    public Bindable<string> CategoryTitle { get; } = new("");

    public Bindable<Sprite?> CategoryIcon { get; } = new();

    /// <summary>What cannot be moved is paler.</summary>
    public Bindable<float> Alpha { get; } = new(Switched);

    protected override void Awake() =>
        GetComponent<QXToggleButton>()!.OnValueChanged.AddListener(on => NotificationManager.Instance.OrNull()?.SetCategoryEnabled(m_targetCategory, on));

    protected override void OnEnable()
    {
        if (DataManager.GameDefinitions?.NotificationCategories?.ElementAtOrDefault(m_place) is not { } kind)
        {
            SceneObject.SetActive(false);
            return;
        }
        m_targetCategory = kind.NotificationCategory;
        CategoryTitle.Value = StringTable.GetString(kind.Label?.Name ?? 0);
        CategoryIcon.Value = Engine.Resources.Load<Sprite>(IconOf(m_targetCategory));
        QXToggleButton toggle = GetComponent<QXToggleButton>()!;
        toggle.IsOn = NotificationManager.Instance.OrNull()?.IsCategoryEnabled(m_targetCategory) == true;
        toggle.Interactable = NotificationManager.Desktop is not { IsPermissionGranted: false };
        Alpha.Value = toggle.Interactable ? Switched : Fixed;
    }

    private static string IconOf(NotificationCategory category) => category switch
    {
        NotificationCategory.Chest => "icon_gift",
        NotificationCategory.Seasons => "icon_leagues",
        NotificationCategory.Events => "icon_events",
        NotificationCategory.Leaderboards => "icon_leaderboard",
        _ => "icon_bell",
    };
}
