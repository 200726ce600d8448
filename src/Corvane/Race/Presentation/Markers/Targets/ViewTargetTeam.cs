using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>A label in the world over a team's first racer that says whose team it is.</summary>
public sealed class ViewTargetTeam : ViewTarget
{
    private readonly Text m_text = null!;

    protected override bool ProjectToScreenSpace => false;

    protected override Vector3 TargetPosition
    {
        set => Transform.Position = value;
    }

    protected override Vector3 TargetScale
    {
        get => m_text.Transform.LocalScale;
        set => m_text.Transform.LocalScale = value;
    }

    protected override Colour TargetColour
    {
        get => m_text.Colour;
        set => (m_text.Colour, m_text.OutlineColour) = (value, m_text.OutlineColour.WithAlpha(value.A));
    }

    protected override void ShowTarget(bool isShown) => m_text.Enabled = isShown;

    protected override void OnSetup(ViewParameters? viewParams)
    {
        base.OnSetup(viewParams);
        Team team = ((ViewTargetTeamParameters)viewParams!).TargetTeam;
        m_text.Content = StringTable.GetString(StringTable.GetStringID(RaceScene.Session.LocalPlayer?.TeamID == team ? "LABEL_TEAM_OWN" : "LABEL_TEAM_RIVAL"));
        m_text.Colour = TeamColours.Of(team);
        Transform.SetParent(RaceScene.Racers.Transform, keepWorld: false);
        SetTargetTransform(RaceScene.Racers.GetDominantPlayerForTeam(team).OrNull()?.Transform);
        Refresh();
    }
}
