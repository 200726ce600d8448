namespace Corvane.Ui.Kit;

/// <summary>Keeps a box as large as an element, so that what is cast into the world stops at it.</summary>
public sealed class GUIBlockerBoxColliderResizer : Component
{
    private readonly RectTransform? m_trackedTransform;
    private readonly BoxCollider? m_boxCollider;

    public void UpdateCollider()
    {
        if (m_trackedTransform.OrNull() is { } element && m_boxCollider.OrNull() is { } box)
        {
            box.Size = new Vector3(element.Rect.Size, 1);
            box.Centre = new Vector3(element.Rect.Centre, 0);
        }
    }

    protected override void OnEnable()
    {
        if (m_trackedTransform.OrNull() is { } element)
        {
            element.Resized += UpdateCollider;
        }
        UpdateCollider();
    }

    protected override void OnDisable()
    {
        if (m_trackedTransform.OrNull() is { } element)
        {
            element.Resized -= UpdateCollider;
        }
    }
}
