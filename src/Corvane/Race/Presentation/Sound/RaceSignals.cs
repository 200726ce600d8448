using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>Begins the race's music, and tells the ear who passes whom, and what flies at the player.</summary>
public sealed class RaceSignals : Component
{
    /// <summary>Two who race side by side pass each other again and again.</summary>
    private const double RestAfterOvertaking = 0.5, RestAfterBeingOvertaken = 3;

    /// <summary>Seconds from one warning to the next: when much time is left, and right before the strike.</summary>
    private const float SlowWarnings = 0.7f, FastWarnings = 0.2f;

    /// <summary>With so many seconds until the strike, warnings begin to quicken.</summary>
    private const float Near = 1.5f;

    private readonly Dictionary<string, double> m_silentUntil = [];

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        QXEventDispatch.RegisterInterest(EventNames.CollectableCollected, this);
    }

    protected override void Start() => MusicManager.Instance.OrNull()?.PlayIntroMusic(RaceScene.Session.Track!);

    protected override void Update()
    {
        if (RaceScene.Player is { IsFinished: false } player && TimeUntilStrike(player) is var time && float.IsFinite(time))
        {
            Play("aimed_at", float.Lerp(FastWarnings, SlowWarnings, Maths.Clamp01(time / Near)));
        }
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>Seconds until the first weapon strikes that aims at the player; infinite when none does.</summary>
    private static float TimeUntilStrike(Character player)
    {
        float first = float.PositiveInfinity;
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        for (int i = 0; i < racers.Count; i++)
        {
            IReadOnlyList<Weapon> weapons = RaceScene.Weapons.ActiveWeapons(racers[i].CharacterSessionIndex);
            for (int j = 0; j < weapons.Count; j++)
            {
                first = Math.Min(first, weapons[j].TimeUntilStrike(player));
            }
        }
        return first;
    }

    /// <summary>Plays a signal, unless it has just been heard.</summary>
    private void Play(string signal, double rest = 0)
    {
        if (Time.Now >= m_silentUntil.GetValueOrDefault(signal))
        {
            m_silentUntil[signal] = Time.Now + rest;
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(Resources.Load<AudioClip>(signal));
        }
    }

    private void Event_CharacterLoadingComplete()
    {
        if (RaceScene.Player is not { } player)
        {
            return;
        }
        player.OnOvertakeCharacterIndex += _ => Play("overtake", RestAfterOvertaking);
        foreach (Character rival in RaceScene.Racers.Characters.Where(racer => racer.IsOpponentTo(player)))
        {
            rival.OnOvertakeCharacterIndex += passed =>
            {
                if (passed == player.CharacterSessionIndex && !player.IsFinished)
                {
                    Play("overtaken", RestAfterBeingOvertaken);
                }
            };
        }
    }

    private void Event_CollectableCollected(int index, Character character) => Play("orb");
}
