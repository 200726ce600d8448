using System.Globalization;
using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Data.Progress;
using Corvane.Data.Racing;
using Corvane.Localisation;
using Corvane.Race;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Race;

/// <summary>One racer's row in the results.</summary>
public sealed class PlayerRaceResultView : Component
{
    private const string Nothing = "–";

    private static readonly Colour s_ink = Colour.Parse("#0C2C36");
    private static readonly Colour s_gain = Colour.Parse("#8FE6B3");
    private static readonly Colour s_gainOnWhite = Colour.Parse("#14824A");
    private static readonly Colour s_loss = Colour.Parse("#FF9AA8");
    private static readonly Colour s_lossOnWhite = Colour.Parse("#C81E3C");

    /// <summary>Canvas units by which a row comes from the side, seconds between one and the next, and how quickly rows go to their places.</summary>
    private const float WayIn = 360;
    private const float SecondsBetweenRows = 0.1f;
    private const float Haste = 14;
    private const float SizeOfTimes = 36, SizeOfWords = 24;

    private readonly Sprite[] m_positionPuckSprites = [];
    private readonly DriverFace m_face = null!;
    private readonly CanvasGroup m_group = null!;
    private readonly QXAudioTypes m_showPlacementSfx = QXAudioTypes.CarPartTick;
    private Vector2? m_place;
    private float m_secondsToWait;

    public SessionPlayer Player { get; private set; } = null!;

    public Bindable<bool> IsLocalPlayer { get; } = new();

    public Bindable<string> RacePosition { get; } = new("");

    public Bindable<Colour> RacePositionColour { get; } = new(s_ink);

    public Bindable<Sprite?> PositionPuck { get; } = new();

    public Bindable<string> PlayerName { get; } = new("");

    /// <summary>What the racer is to the player, and its level if it has one.</summary>
    public Bindable<string> Role { get; } = new("");

    public Bindable<Sprite?> KindIcon { get; } = new();

    public Bindable<Colour> TextColour { get; } = new(Colour.White);

    public Bindable<Colour> QuietColour { get; } = new(Colour.Parse("#A9C8CF"));

    public Bindable<string> FinishTime { get; } = new("");

    /// <summary>The height of the time's letters. Words in its place are longer, and smaller.</summary>
    public Bindable<float> FinishSize { get; } = new(SizeOfTimes);

    /// <summary>The race is one in which players earn something.</summary>
    public Bindable<bool> HasEarnings { get; } = new();

    /// <summary>What the race has brought or cost in trophies; a dash for racers who do not lead.</summary>
    public Bindable<string> Trophies { get; } = new("");

    public Bindable<Colour> TrophiesColour { get; } = new(s_gain);

    /// <summary>The trophies for the win count twice.</summary>
    public Bindable<bool> HaveTrophiesDoubled { get; } = new();

    /// <summary>The racer leads its team, which wins or loses by it.</summary>
    public Bindable<bool> IsDominant { get; } = new();

    /// <summary>Somebody else of whom there is more to see.</summary>
    public Bindable<bool> HasProfile { get; } = new();

    /// <summary>The coins for the place.</summary>
    public Bindable<string> PodiumPoints { get; } = new("");

    public Bindable<Colour> PodiumPointsColour { get; } = new(Colour.White);

    private RectTransform Row => (RectTransform)Transform;

    public void Action_ShowProfile() => PlayerUtilities.ViewProfile(Player.AccountId.ToString(CultureInfo.InvariantCulture));

    public void Setup(SessionPlayer player)
    {
        Player = player;
        m_face.Show(player);
        IsLocalPlayer.Value = player.IsFriendlyDominant;
        IsDominant.Value = player.IsDominant && SessionManager.CurrentSession?.RaceMode == RaceMode.Team2P;
        HasProfile.Value = player is { IsHuman: true, IsFriendlyDominant: false, AccountId: not 0 };
        if (player.IsFriendlyDominant)
        {
            (TextColour.Value, QuietColour.Value) = (s_ink, Colour.Parse("#4C6B74"));
        }
        bool isOnline = SessionManager.CurrentSession is { IsLocalConnection: false };
        PlayerName.Value = player.IsFriendlyDominant && !isOnline ? CharacterDefinition.Get(player.CharacterId)!.Name : player.Name;
        KindIcon.Value = (player.IsHuman ? "icon_human" : "icon_robot").Asset<Sprite>();
        string role = StringTable.GetString((player.IsFriendly, player.IsDominant) switch
        {
            (true, true) => "LABEL_HUD_YOU",
            (true, false) => "LABEL_RACE_TEAM_MATE",
            (false, true) when RaceScene.Session.RaceMode == RaceMode.Team2P => "LABEL_RACE_RIVAL_LEADER",
            _ => "LABEL_RACE_RIVAL",
        });
        Role.Value = isOnline && player.IsDominant && player.PlayerLevel > 0 ? $"{role} · {StringTable.GetString(Strings.LABEL_LEVEL, player.PlayerLevel)}" : role;
    }

    /// <summary>Puts the row in its place, from 0, with the racer's time if it has one.</summary>
    public void Refresh(int place, long startTime, float rowHeight)
    {
        RacePosition.Value = (place + 1).ToString(CultureInfo.CurrentCulture);
        RacePositionColour.Value = place < m_positionPuckSprites.Length - 1 ? s_ink : Colour.White;
        PositionPuck.Value = m_positionPuckSprites[Math.Min(place, m_positionPuckSprites.Length - 1)];
        bool isHome = Player.FinishedRace && !Player.DidNotFinish;
        FinishTime.Value = isHome ? TimeFormatting.LocaliseDynamicRaceDuration(TimeSpan.FromMilliseconds(Player.FinalTime - startTime))
            : Player.DidNotFinish ? StringTable.GetString("LABEL_RACE_DID_NOT_FINISH")
            : RaceScene.Session.IsCutOff ? Nothing : StringTable.GetString("LABEL_RACE_STILL_RACING");
        FinishSize.Value = isHome || FinishTime == Nothing ? SizeOfTimes : SizeOfWords;
        ShowEarnings();
        if (m_place is null)
        {
            m_secondsToWait = (place + 1) * SecondsBetweenRows;
            (Row.AnchoredPosition, m_group.Alpha) = (new Vector2(-WayIn, -place * rowHeight), 0);
        }
        m_place = new Vector2(0, -place * rowHeight);
    }

    /// <summary>Rows come in from the side one after the other, and change places when somebody else arrives.</summary>
    protected override void Update()
    {
        if (m_secondsToWait > 0)
        {
            m_secondsToWait -= Time.UnscaledDelta;
            if (m_secondsToWait <= 0)
            {
                QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(m_showPlacementSfx);
            }
        }
        else if (m_place is { } place && place != Row.AnchoredPosition)
        {
            Vector2 rest = (Row.AnchoredPosition - place) * MathF.Exp(-Haste * Time.UnscaledDelta);
            Row.AnchoredPosition = rest.LengthSquared() < 1 ? place : place + rest;
            m_group.Alpha = 1 + (Row.AnchoredPosition.X / WayIn);
        }
    }

    private void ShowEarnings()
    {
        HasEarnings.Value = RaceScene.Session.RaceType == RaceType.Online;
        PlayerPositionData? result = RaceScene.Session.CurrentRunData.PlayerPositions.FirstOrDefault(record => record.PlayerIndex == Player.Index);
        (PodiumPoints.Value, PodiumPointsColour.Value) = result is not null && PodiumRaceCoinAllocationDefinition.Get(result.Position) is { } place
            ? (place.CoinsToAllocate.ToString("n0", CultureInfo.CurrentCulture), TextColour.Value) : (StringTable.GetString(Strings.NUMBER_NO_VALUE), QuietColour.Value);
        if (result is null || !Player.IsDominant)
        {
            (HaveTrophiesDoubled.Value, Trophies.Value, TrophiesColour.Value) = (false, Nothing, QuietColour);
            return;
        }
        HaveTrophiesDoubled.Value = result is { HasTrophyDeltaDoubled: true, TrophyDelta: > 0 };
        Trophies.Value = string.Format(CultureInfo.CurrentCulture, StringTable.PlusOrMinusNoDecimalFormat, result.TrophyDelta);
        TrophiesColour.Value = (result.TrophyDelta < 0, IsLocalPlayer.Value) switch
        {
            _ when result.TrophyDelta == 0 => TextColour,
            (true, true) => s_lossOnWhite,
            (true, false) => s_loss,
            (false, true) => s_gainOnWhite,
            _ => s_gain,
        };
    }
}
