namespace Corvane.Ui.Kit;

/// <summary>Shows a sprite by its name, and needs it only while it is seen itself.</summary>
public sealed class RefCountedImageReplacement : Component
{
    private readonly Image? m_image;
    private string m_spriteName = "";
    // "active and enabled" is already true while the object wakes: a sprite named in that moment would be taken twice and let go once
    private bool m_isSeen;

    /// <summary>What is shown; nothing for an empty name.</summary>
    public string SpriteName
    {
        get => m_spriteName;
        set
        {
            if (value != m_spriteName)
            {
                Hide();
                m_spriteName = value;
                Show();
            }
        }
    }

    private Image? Image => m_image.OrNull() ?? GetComponent<Image>();

    protected override void OnEnable()
    {
        m_isSeen = true;
        Show();
    }

    protected override void OnDisable()
    {
        Hide();
        m_isSeen = false;
    }

    private void Show()
    {
        if (m_isSeen && Image is { } image)
        {
            image.Sprite = SpriteProvider.Instance.OrNull()?.Acquire(m_spriteName);
        }
    }

    private void Hide()
    {
        if (m_isSeen && Image is { } image)
        {
            image.Sprite = null;
            SpriteProvider.Instance.OrNull()?.Release(m_spriteName);
        }
    }
}
