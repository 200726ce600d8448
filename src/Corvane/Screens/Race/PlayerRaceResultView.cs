using System.Collections;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Quillon.Texts;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>One racer's row in the results.</summary>
public sealed class PlayerRaceResultView : Component
{
    private readonly Image m_row = null!;
    private readonly Sprite m_ownRow = null!;
    private readonly Image m_medal = null!;
    private readonly Sprite[] m_medals = [];
    private readonly Text m_place = null!;
    private readonly Text m_name = null!;
    private readonly LocalisedUIString m_role = null!;
    private readonly Text m_time = null!;
    private readonly DriverFace m_face = null!;
    private readonly string m_stillRacing = "LABEL_RACE_STILL_RACING";

    public SessionPlayer Player { get; private set; } = null!;

    public void Setup(SessionPlayer player)
    {
        Player = player;
        m_face.Show(player);
        m_name.Content = player.IsFriendlyDominant ? CharacterDefinition.Get(player.CharacterId)!.Name : player.Name;
        m_role.Identifier = StringTable.GetStringID(player.IsFriendlyDominant ? "LABEL_HUD_YOU" : player.IsFriendly ? "LABEL_RACE_TEAM_MATE" : "LABEL_RACE_RIVAL");
        if (player.IsFriendlyDominant)
        {
            m_row.Sprite = m_ownRow;
            m_name.Colour = m_time.Colour = Colour.Parse("#0C2C36");
            m_role.GetComponent<Text>()!.Colour = Colour.Parse("#4C6B74");
        }
    }

    /// <summary>Puts the row in its place, from 0, with the racer's time if it has one.</summary>
    public void Refresh(int place, long startTime, float rowHeight)
    {
        m_place.Content = (place + 1).ToString(System.Globalization.CultureInfo.CurrentCulture);
        m_place.Colour = Colour.Parse(place < m_medals.Length - 1 ? "#0C2C36" : "#FFFFFF");
        m_medal.Sprite = m_medals[Math.Min(place, m_medals.Length - 1)];
        m_time.Content = Player.FinishedRace
            ? RaceManager.FormatLapTime(TimeUtils.DeltaMillisecondsToSeconds(Player.FinalTime - startTime), RaceManager.TimeFormat.Centiseconds).RemoveWhitespace()
            : StringTable.GetString(StringTable.GetStringID(Player.DidNotFinish ? nameof(Strings.LABEL_RACE_DID_NOT_FINISH) : m_stillRacing));
        ((RectTransform)Transform).AnchoredPosition = new Vector2(0, -place * rowHeight);
    }
}
