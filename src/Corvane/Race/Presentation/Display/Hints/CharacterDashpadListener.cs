using System.Collections;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>For lessons on dash pads: darkens the picture when a racer first hits one, and draws a frame round the two that grows as they part.</summary>
public sealed class CharacterDashpadListener : Component
{
    private readonly CharacterProfile m_profileToFind;
    private readonly Team m_team;
    private readonly Vector2 m_minPadding;
    private readonly Vector2 m_maxPadding;
    private readonly SceneObject? m_darkBackground;
    private readonly SceneObject? m_invisibleClick;
    private readonly float m_lerpTimeMultiplier = 1;
    private Character? m_character;
    private Dashpad? m_dashpadCharged;

    protected override void Awake()
    {
        m_character = RaceScene.Racers.GetCharacterOfProfileAndTeam(m_profileToFind, m_team);
        if (m_character != null)
        {
            m_character.OnHitDashpad += OnHitDashPad;
        }
    }

    protected override void OnDestroy()
    {
        if (m_character != null)
        {
            m_character.OnHitDashpad -= OnHitDashPad;
        }
    }

    private void OnHitDashPad(Dashpad dashpad)
    {
        if (m_dashpadCharged == null)
        {
            m_dashpadCharged = dashpad;
            StartRoutine(FrameBoth(m_character!.Transform, dashpad.Transform));
        }
    }

    private IEnumerator FrameBoth(Transform racer, Transform dashpad)
    {
        m_darkBackground.OrNull()?.SetActive(true);
        m_invisibleClick.OrNull()?.SetActive(true);
        var frame = (RectTransform)Transform;
        for (float timer = Time.UnscaledDelta * m_lerpTimeMultiplier; ; timer += Time.UnscaledDelta * m_lerpTimeMultiplier)
        {
            if (racer != null && dashpad != null && Camera.Main is { } camera)
            {
                Vector3 racerPlace = camera.WorldToViewport(racer.Position), padPlace = camera.WorldToViewport(dashpad.Position);
                frame.AnchorMin = new Vector2(racerPlace.X, padPlace.Y) * Vector2.Lerp(Vector2.One, m_minPadding, Maths.Clamp01(timer));
                frame.AnchorMax = new Vector2(padPlace.X, racerPlace.Y) * Vector2.Lerp(Vector2.One, m_maxPadding, Maths.Clamp01(timer));
            }
            yield return null;
        }
    }
}
