using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>What the player has achieved, and what there is still to do: one group of deeds at a time.</summary>
public sealed class AchievementsSubPage : Component
{
    private readonly AchievementGroupView[] m_groups = [];
    private readonly Transform m_rows = null!;
    private readonly string m_rowTemplate = "achievement_row";
    private readonly List<ViewDeed> m_views = [];

    public Bindable<bool> IsOpen { get; } = new();

    public Bindable<string> Reached { get; } = new("");

    public Bindable<string> OfAll { get; } = new("");

    public Bindable<float> Share { get; } = new();

    private static AchievementsManager Achievements => ProcessManager.GetSystem<AchievementsManager>()!;

    public void Action_ShowGroup(int group)
    {
        for (int i = 0; i < m_groups.Length; i++)
        {
            m_groups[i].Show(Achievements.Deeds.Where(deed => deed.Group == (AchievementGroup)i), isChosen: i == group);
        }
        Deed[] deeds = [.. Achievements.Deeds.Where(deed => deed.Group == (AchievementGroup)group)];
        while (m_views.Count < deeds.Length)
        {
            m_views.Add(Instantiate(Engine.Resources.Load<SceneObject>(m_rowTemplate)!, m_rows).GetComponent<ViewDeed>()!);
        }
        for (int i = 0; i < m_views.Count; i++)
        {
            m_views[i].SetActive(i < deeds.Length);
            if (i < deeds.Length)
            {
                m_views[i].Refresh(new ViewDeedParameters(deeds[i], Achievements.IsNew(deeds[i])));
            }
        }
    }

    /// <summary>Opens on what was reached last.</summary>
    protected override void OnEnable()
    {
        IsOpen.Value = true;
        int reached = Achievements.Deeds.Sum(deed => deed.Reached), all = Achievements.Deeds.Sum(deed => deed.Steps.Count);
        (Reached.Value, OfAll.Value) = ($"{reached}", StringTable.GetString("LABEL_OF_ALL", all));
        Share.Value = (float)reached / Math.Max(1, all);
        Action_ShowGroup((int)(Achievements.Newest?.Group ?? 0));
    }

    protected override void OnDisable()
    {
        IsOpen.Value = false;
        ProcessManager.GetSystemSafe<AchievementsManager>()?.MarkSeen();
    }
}
