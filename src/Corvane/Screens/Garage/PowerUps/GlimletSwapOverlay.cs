using Corvane.Data.PowerUps;
using Corvane.Input.Mapping;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>Lies over the garage while the player chooses a place of the set for a power-up.</summary>
public sealed class GlimletSwapOverlay : GuiPageContent<GlimletSwapOverlayParameters>
{
    private readonly ViewGlimletState m_glimletView = null!;
    private readonly CanvasGroup m_canvasGroup = null!;
    private readonly float m_timeToFade = 1;
    private readonly ViewGlimletSwapHighlight[] m_places = [];
    private readonly PlaceHint m_placeHint = null!;
    private GlimletSwapOverlayParameters m_parameters = null!;
    private int m_target;

    /// <summary>Whose set it is.</summary>
    public Bindable<string> LoadoutName { get; } = new("");

    /// <summary>Which of the sets that is, counted from 0.</summary>
    public Bindable<int> LoadoutIndex { get; } = new();

    /// <summary>What there is to choose: with what the power-up changes places, or where it comes in.</summary>
    public Bindable<string> SwapOrSwitchString { get; } = new("");

    /// <summary>Some place takes the power-up.</summary>
    public Bindable<bool> CanSwap { get; } = new();

    protected internal override Selectable? FirstSelected => CanSwap ? m_places[m_target].Button : base.FirstSelected;

    private bool IsInSet => m_parameters.GlimletLoadoutStateViews.Any(card => card.Item == m_parameters.HighlightedGlimlet);

    /// <summary>A click only shows what would leave; keys and gamepad, which have shown it on their way, go on at once.</summary>
    public void Action_Choose(int place)
    {
        Aim(place);
        if (ControlMapping.LastInputType is not (InputType.Mouse or InputType.Touch))
        {
            Action_Swap();
        }
    }

    /// <summary>Gives the power-up the place that the hint points at.</summary>
    public void Action_Swap()
    {
        if (CanSwap)
        {
            ParentPage.Close();
            m_parameters.OnChosen(m_target);
        }
    }

    /// <summary>Everything stays in its place.</summary>
    public override void OnBack()
    {
        ParentPage.Close();
        m_parameters.OnEndSwapping();
    }

    protected override void OnShow(GlimletSwapOverlayParameters parameters)
    {
        m_parameters = parameters;
        (LoadoutName.Value, LoadoutIndex.Value) = (parameters.LoadoutName, parameters.LoadoutIndex);
        SwapOrSwitchString.Value = StringTable.GetString(IsInSet ? Strings.BODY_GLIMLET_SWAP : Strings.BODY_GLIMLET_SWITCH);
        m_glimletView.Refresh(new ViewGlimletDefinitionParameters(parameters.HighlightedGlimlet));
        foreach ((ViewGlimletSwapHighlight place, ViewGlimletState card) in m_places.Zip(parameters.GlimletLoadoutStateViews))
        {
            place.Refresh(new ViewGlimletSwapHighlightParameters(card));
        }
        int first = Array.FindIndex(m_places, place => place.IsOpen);
        CanSwap.Value = first >= 0;
        Aim(Math.Max(first, 0));
        if (QXSelectableController.Instance.OrNull() is { } selection)
        {
            selection.OnSelect += OnSelect;
            AtHide(() => selection.OnSelect -= OnSelect);
        }
        m_canvasGroup.Alpha = 0;
        StartRoutine(CurveSteps.Glide(m_timeToFade, share => m_canvasGroup.Alpha = share));
    }

    private void OnSelect(Selectable control)
    {
        if (Array.FindIndex(m_places, place => ReferenceEquals(place.Button, control)) is >= 0 and int place)
        {
            Aim(place);
        }
    }

    private void Aim(int place)
    {
        m_target = place;
        for (int i = 0; i < m_places.Length; i++)
        {
            m_places[i].IsTarget.Value = CanSwap && i == place;
        }
        Glimlet leaving = m_parameters.GlimletLoadoutStateViews[place].Item;
        string change = IsInSet ? "LABEL_CHANGES_PLACE" : "LABEL_LEAVES_SET";
        m_placeHint.PointAt(m_places[place].RectTransform, CanSwap ? StringTable.GetString(change, GlimletDefinition.Get(leaving)!.Name) : StringTable.GetString("LABEL_TOO_RARE"));
    }
}
