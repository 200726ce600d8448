using System.Globalization;
using Corvane.Localisation;
using Corvane.Race.Simulation;
using Corvane.Screens.Garage;
using Corvane.Ui.Kit;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>How somebody did in the room's last race, and whether they want another one.</summary>
public sealed class ViewRematch : Component
{
    private readonly ViewCharacterState m_driver = null!;
    private readonly Sprite[] m_positionPuckSprites = [];

    public Bindable<bool> IsLocal { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    /// <summary>Empty, as the sprite is, while they still race.</summary>
    public Bindable<string> Place { get; } = new("");

    public Bindable<Sprite?> PositionPuck { get; } = new();

    public Bindable<bool> IsThrough { get; } = new();

    public Bindable<string> Time { get; } = new("");

    public Bindable<bool> WantsRematch { get; } = new();

    public Bindable<string> Answer { get; } = new("");

    /// <param name="player">Whose card it is.</param>
    /// <param name="place">Among the players of the room, from 0.</param>
    /// <param name="result">What is known of the race; null for somebody who has not come to its end.</param>
    /// <param name="startTime">When that race began, by its clock.</param>
    /// <param name="driver">Whom they drove.</param>
    /// <param name="wantsRematch">What they have answered.</param>
    /// <param name="isOver">The race has ended, also for those whose game has not said so.</param>
    public void Show(PrivateLobbyPlayerSetup player, int place, PlayerPositionData? result, long startTime, Characters driver, bool wantsRematch, bool isOver)
    {
        IsLocal.Value = player.PlayerId == PrivateRaceCache.LocalPlayerId;
        PlayerName.Value = player.PlayerName ?? StringTable.GetString(IsLocal ? Strings.LABEL_GENERIC_NAME_YOU : Strings.LABEL_TEAM_RIVAL);
        IsThrough.Value = result is not null;
        Place.Value = (place + 1).ToString(CultureInfo.CurrentCulture);
        PositionPuck.Value = m_positionPuckSprites[Math.Min(place, m_positionPuckSprites.Length - 1)];
        Time.Value = result is { DidFinish: true } ? TimeFormatting.LocaliseTimeTrialRaceDuration(TimeSpan.FromMilliseconds(result.FinishTime - startTime)) : "";
        WantsRematch.Value = wantsRematch;
        Answer.Value = StringTable.GetString(wantsRematch ? "LABEL_ROOM_WANTS_REMATCH"
            : IsLocal ? "LABEL_ROOM_AND_YOU"
            : player.Status == PrivateLobbyPlayerStatus.Racing && !(isOver || IsThrough) ? "LABEL_ROOM_STILL_RACING" : "LABEL_ROOM_STILL_THINKING");
        if (driver != 0 && (!m_driver.IsSetup || m_driver.Character != driver))
        {
            m_driver.Refresh(new ViewCharacterDefinitionParameters(driver));
        }
    }
}
