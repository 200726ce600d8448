using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Meta.Achievements;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Profile;

/// <summary>Something that can be done more and more: its next step, and how far the player has come with all of them.</summary>
public sealed class ViewDeed : ViewBase<ViewDeedParameters>
{
    /// <summary>With more of them only the next one has room for its numbers.</summary>
    private const int MostWithNumbers = 3;

    private static readonly Colour s_ink = Colour.Parse("#0C2C36"), s_quiet = Colour.Parse("#A9C8CF");

    /// <summary>For no step, some, all but one, and all of them.</summary>
    private readonly Sprite[] m_medals = [];
    private readonly AchievementStepView[] m_steps = [];

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Measure { get; } = new("");

    public Bindable<bool> IsNew { get; } = new();

    public Bindable<Sprite?> Medal { get; } = new();

    public Bindable<Sprite?> Picture { get; } = new();

    public Bindable<Colour> PictureColour { get; } = new(s_quiet);

    protected override void OnSetup(ViewDeedParameters parameters)
    {
        Deed deed = parameters.Deed;
        int reached = deed.Reached, done = deed.Progress(), next = Math.Min(deed.Steps.TakeWhile(step => step.IsComplete).Count(), deed.Steps.Count - 1);
        IsNew.Value = parameters.IsNew;
        (Title.Value, Measure.Value) = (deed.NameOf(next), StringTable.GetString(deed.Measure));
        Medal.Value = m_medals[reached == 0 ? 0 : m_medals.Length - 1 - Math.Min(deed.Steps.Count - reached, m_medals.Length - 2)];
        Picture.Value = deed.Driver != 0 ? DriverPortraits.GetFace(deed.Driver) : deed.PowerUp != 0 ? GlimletDefinition.Get(deed.PowerUp)?.Icon : Engine.Resources.Load<Sprite>(deed.Picture);
        bool isThing = deed.Driver != 0 || deed.PowerUp != 0 || deed.Picture.StartsWith("resource", StringComparison.Ordinal);
        PictureColour.Value = isThing ? Colour.White : reached > 0 ? s_ink : s_quiet;
        for (int i = 0; i < m_steps.Length; i++)
        {
            m_steps[i].SceneObject.SetActive(i < deed.Steps.Count);
            if (i < deed.Steps.Count)
            {
                m_steps[i].Show(deed.Steps[i], i == next ? done : 0, isNext: i == next, hasNumbers: i == next || deed.Steps.Count <= MostWithNumbers);
            }
        }
    }
}
