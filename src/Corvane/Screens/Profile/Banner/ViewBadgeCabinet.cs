using Corvane.Ui.Framework;

namespace Corvane.Screens.Profile;

/// <summary>Shows badges side by side and tells which one the player looks at.</summary>
public sealed class ViewBadgeCabinet : ViewBase<ViewBadgeCabinetParameters>
{
    private readonly string m_badgeEntryTemplate = "";
    private readonly List<ViewProfileBadgeDefinition> m_badges = [];

    public event Action<ViewProfileBadgeDefinition>? OnBadgeSelected;

    public ViewProfileBadgeDefinition First => m_badges[0];

    protected override void OnSetup(ViewBadgeCabinetParameters parameters)
    {
        while (m_badges.Count < parameters.Badges.Count)
        {
            m_badges.Add(MakeEntry());
        }
        for (int i = 0; i < m_badges.Count; i++)
        {
            m_badges[i].SetActive(i < parameters.Badges.Count);
            if (i < parameters.Badges.Count)
            {
                m_badges[i].Refresh(new ViewProfileBadgeDefinitionParameters(parameters.Badges[i].Badge, parameters.Badges[i].Tier));
            }
        }
    }

    private ViewProfileBadgeDefinition MakeEntry()
    {
        SceneObject entry = Instantiate(Engine.Resources.Load<SceneObject>(m_badgeEntryTemplate)!, Transform);
        ViewProfileBadgeDefinition view = entry.GetComponent<ViewProfileBadgeDefinition>()!;
        QXButton button = entry.GetComponent<QXButton>()!;
        button.OnClick.AddListener(() => OnBadgeSelected?.Invoke(view));
        button.SetNavigationAction(() => OnBadgeSelected?.Invoke(view));
        return view;
    }
}
