using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows the second power-up that some teams may carry. It moves up once the first one is used; nothing fires it from here.</summary>
public sealed class SecondaryPowerUpButton : PowerUpButton
{
    private readonly float m_rouletteDuration = 2.5f;
    private Character? m_character;
    private float m_timer;
    private bool m_rouletteActive;

    public override void Action_ButtonPressed() => RefreshContent();

    /// <summary>What a box gave is kept from view until the pictures have turned for their time.</summary>
    public override void RefreshContent()
    {
        if (m_character != Player)
        {
            Leave();
            m_character = Player;
            if (m_character != null)
            {
                m_character.OnPowerupChanged += OnPowerupChanged;
            }
        }
        if (m_character.OrNull() is not { } player)
        {
            return;
        }
        PowerupUses held = player.Params.SecondaryPowerup;
        if (held.SpawnCount == (int)GlimletStatus.PowerupCollectPending)
        {
            m_rouletteActive = true;
        }
        Show(m_rouletteActive ? new PowerupUses(0, (int)GlimletStatus.PowerupCollectPending) : held, player is CharacterLocal { IsSecondaryGifting: true });
    }

    protected override void OnDisable()
    {
        Leave();
        base.OnDisable();
    }

    protected override void Update()
    {
        if (m_rouletteActive && (m_timer += Time.Delta) >= m_rouletteDuration)
        {
            (m_rouletteActive, m_timer) = (false, 0);
            RefreshContent();
        }
    }

    private void Leave()
    {
        if (m_character.OrNull() is { } player)
        {
            player.OnPowerupChanged -= OnPowerupChanged;
        }
        m_character = null;
    }

    private void OnPowerupChanged(Glimlet powerup) => RefreshContent();
}
