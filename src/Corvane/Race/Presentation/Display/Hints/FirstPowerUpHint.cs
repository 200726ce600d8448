using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Points to the power-up button when a player holds a power-up for a while who has never used one.</summary>
public sealed class FirstPowerUpHint : Component
{
    private const string Key = "HasUsedPowerUp";

    /// <summary>The lines about the controls, in whose place the hint comes when the player has the button at the left.</summary>
    private readonly SceneObject m_controls = null!;

    /// <summary>The notice that the race server is lost, under which nothing can be fired.</summary>
    private readonly SceneObject m_connectionLost = null!;
    private readonly float m_patience = 3;

    /// <summary>Whoever has not followed it by then does not want to.</summary>
    private readonly float m_secondsShown = 8;
    private bool m_hasUsedOne;
    private bool m_isShown;
    private float m_secondsHeld;

    protected override void OnEnable() => QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    protected override void OnDisable()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        SetShown(false);
    }

    protected override void Update()
    {
        if (m_hasUsedOne || RaceScene.Player is not { } player)
        {
            return;
        }
        if (RaceScene.Weapons.ActiveWeapons(player.CharacterSessionIndex).Count > 0)
        {
            m_hasUsedOne = true;
            QXPropertyStore.SaveDelayed();
        }
        m_secondsHeld = player.PowerupReadyToDeploy && !m_connectionLost.ActiveInHierarchy && !RaceScene.Session.IsCutOff ? m_secondsHeld + Time.Delta : 0;
        if (m_controls.ActiveInHierarchy && SettingsManager.Instance is { GlimletControlsInverted: true })
        {
            m_secondsHeld = Math.Min(m_secondsHeld, m_patience);            // they go first
        }
        SetShown(!m_hasUsedOne && m_secondsHeld > m_patience && m_secondsHeld < m_patience + m_secondsShown);
    }

    private void SetShown(bool shown)
    {
        if (shown == m_isShown)
        {
            return;
        }
        m_isShown = shown;
        if (shown)
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.gesture_hint, new HUDGestureOverlayParameters
            {
                ShowPowerupPointer = true,
                MessageID = StringTable.GetStringID("HINT_FIRE"),
                ShowTapToContinue = false,
            });
        }
        else
        {
            OverlaySystem.Instance.HidePage(OverlayPageIdentifier.gesture_hint);
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => m_hasUsedOne = properties.AsBool(Key);

    private void OnPropertyStoreSave(QXPropertyList properties) => properties.AddProperty(Key, m_hasUsedOne);
}
