using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Covers the player's view with bubbles while a rival's soundwave lasts.</summary>
public sealed class ScreenObstructionManager : Component
{
    private readonly AudioClip? m_spawnSound;
    private readonly RectTransform m_spawnLocation = null!;
    private readonly SceneObject m_template = null!;
    private readonly RangePropertyInt m_spawnSemitoneOffset = new(-12, 2);
    private ScreenObstruction[] m_obstructions = [];
    private bool m_isActive;
    private int m_maxSpawnCount;
    private int m_baseSpawnCount;
    private int m_incSpawnCount;

    protected override void Awake()
    {
        m_maxSpawnCount = (int)GlimletManager.QueryBaseParameterFloat(GlimletBaseValueType.BubblesMaximumAmount);
        m_baseSpawnCount = (int)GlimletManager.QueryBaseParameterFloat(GlimletBaseValueType.BubblesBaseNumber);
        m_incSpawnCount = (int)GlimletManager.QueryBaseParameterFloat(GlimletBaseValueType.BubblesPerLevel);
    }

    protected override void OnEnable()
    {
        m_isActive = false;
        if (m_maxSpawnCount < 1 || (m_baseSpawnCount < 1 && m_incSpawnCount < 1))
        {
            QXOutput.LogError("No max bubbles specified in data, disabling!");
            return;
        }
        if (m_obstructions.Length == 0)
        {
            m_obstructions = [.. Enumerable.Range(0, m_maxSpawnCount).Select(_ => MakeBubble())];
        }
        QXEventDispatch.RegisterInterest(EventNames.ScreenObstructionBegin, this);
        QXEventDispatch.RegisterInterest(EventNames.ScreenObstructionEnd, this);
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        Array.ForEach(m_obstructions, bubble => bubble.SceneObject.SetActive(false));
    }

    protected override void Update()
    {
        foreach (ScreenObstruction bubble in m_obstructions)
        {
            bubble.UpdateStateMachine();
        }
    }

    private ScreenObstruction MakeBubble()
    {
        ScreenObstruction bubble = Instantiate(m_template, Transform).GetComponent<ScreenObstruction>()!;
        bubble.Initialise();
        bubble.SceneObject.SetActive(false);
        return bubble;
    }

    private void Event_ScreenObstructionBegin(float durationSeconds)
    {
        if (m_isActive)
        {
            return;
        }
        m_isActive = true;
        UISoundEffectManager.Instance.OrNull()?.PlayAudioClipWithSemitoneOffset(m_spawnSound, m_spawnSemitoneOffset.NextValue);
        int level = RaceScene.Player?.Params.GetPowerupLevel(Glimlet.ScreenEffectSoundwave) ?? 0;
        int count = Math.Min(m_obstructions.Length, m_baseSpawnCount + (level * m_incSpawnCount));
        Vector2 half = m_spawnLocation.Rect.Size / 2;
        for (int i = 0; i < count; i++)
        {
            var aside = new Vector2(Rng.Shared.Range(-half.X, half.X), Rng.Shared.Range(-half.Y, half.Y));
            m_obstructions[i].Trigger(m_spawnLocation.AnchoredPosition + aside, durationSeconds);
        }
    }

    private void Event_ScreenObstructionEnd() => m_isActive = false;
}
