using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lets drivers call out when they come to the grid, pass one another, are hit, and come home. One speaks at a time, and the player's goes first.</summary>
public sealed class DriverVoices : ComponentSingleton<DriverVoices>
{
    private const float Earshot = 25;
    private const double Rest = 3;

    /// <summary>Whoever fights for a place passes often, and is not to boast each time.</summary>
    private const double RestAfterBoast = 10;

    /// <summary>Seconds in which the signal of overtaking is over.</summary>
    private const float Signal = 0.3f;

    /// <summary>What drivers sing to those whom they pass, by turns.</summary>
    private static readonly string[] s_boasts = ["overtake", "boast"];

    private readonly Dictionary<Character, double> m_lastWords = [];
    private readonly Dictionary<Character, (double Time, int Count)> m_boasts = [];
    private readonly Dictionary<(Characters, string), AudioClip?> m_words = [];
    private readonly AudioSource m_mouth = null!;
    private Character? m_speaker;

    /// <summary>The player's own team greets, rivals tease.</summary>
    public void Greet(Character racer)
    {
        if (racer.IsFriendly)
        {
            Speak(racer, "cheer");
        }
        else
        {
            Boast(racer);
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.CharacterLoadingComplete, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
    }

    protected override void Update()
    {
        if (m_speaker.OrNull() is { } speaker)
        {
            m_mouth.Transform.Position = speaker.CurrentPosition;
        }
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    private void Event_CharacterLoadingComplete()
    {
        Action<Character> boast = Boast;                    // made once: racers pass each other all the time
        foreach (Character racer in RaceScene.Racers.Characters)
        {
            racer.OnOvertakeCharacterIndex += _ => After(racer.IsFriendlyDominant ? Signal : 0, racer, boast);
            racer.OnEffectTriggered += (effect, begins) =>
            {
                if (begins && WordFor(effect) is { } word)
                {
                    Speak(racer, word);
                }
            };
        }
    }

    private void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (RaceScene.Racers.GetCharacterFromSessionIndex(sessionIndex).OrNull() is { } racer)
        {
            Speak(racer, "cheer");
        }
    }

    private static string? WordFor(CharacterEffectType effect) => effect switch
    {
        CharacterEffectType.CharacterWeaponHit or CharacterEffectType.CharacterLightningHit or CharacterEffectType.CharacterSoundwaveHit => "hit",
        _ => null,
    };

    private void Boast(Character racer)
    {
        (double time, int count) = m_boasts.GetValueOrDefault(racer, (double.NegativeInfinity, 0));
        if (Time.Now - time >= RestAfterBoast && Speak(racer, s_boasts[count % s_boasts.Length]))
        {
            m_boasts[racer] = (Time.Now, count + 1);
        }
    }

    /// <summary>False when the racer is too far away, has just spoken or would interrupt another one.</summary>
    private bool Speak(Character racer, string word)
    {
        bool isPlayer = racer.IsFriendlyDominant;
        if ((m_mouth.IsPlaying && !isPlayer)
            || (m_lastWords.TryGetValue(racer, out double last) && Time.Now - last < Rest)
            || (!isPlayer && RaceScene.Player is { } player && Vector3.Distance(player.CurrentPosition, racer.CurrentPosition) > Earshot))
        {
            return false;
        }
        (m_speaker, m_lastWords[racer]) = (racer, Time.Now);
        m_mouth.Clip = Find(racer.CharacterID, word);

        // never quite the same twice: up to half a semitone up or down
        m_mouth.Pitch = MathF.Pow(2, (Random.Shared.NextSingle() - 0.5f) / 12);
        m_mouth.Play();
        return true;
    }

    private AudioClip? Find(Characters driver, string word)
    {
        if (!m_words.TryGetValue((driver, word), out AudioClip? clip))
        {
            CharacterDefinition speaker = CharacterDefinition.Get(CharacterDefinition.Get(driver)!.VariantBaseID)!;      // other clothes, the same voice
            m_words[(driver, word)] = clip = $"{speaker.Tag}_{word}".Asset<AudioClip>();
        }
        return clip;
    }
}
