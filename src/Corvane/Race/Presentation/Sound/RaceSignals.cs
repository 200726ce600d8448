using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>Begins the race's music, and tells the ear what goes well for the player and who has finished.</summary>
public sealed class RaceSignals : Component
{
    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("CharacterLoadingComplete", this);
        QXEventDispatch.RegisterInterest("OnRacerFinishedRace", this);
        QXEventDispatch.RegisterInterest("CollectableCollected", this);
    }

    protected override void Start() => MusicManager.Instance.OrNull()?.PlayIntroMusic(RaceScene.Session.Track!);

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Play(string signal) => UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(Resources.Load<AudioClip>(signal));

    private void Event_CharacterLoadingComplete()
    {
        if (RaceScene.Player is { } player)
        {
            player.OnOvertakeCharacterIndex += _ => Play("overtake");
        }
    }

    private void Event_CollectableCollected(int index, Character character) => Play("orb");

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        Session session = RaceScene.Session;
        if (sessionIndex != session.PlayerIndex && session.Players.Count(player => player.FinishedRace) == 1)
        {
            Play("first_home");
        }
    }
}
