using Corvane.Backend.Player;
using Corvane.Meta.Roster;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver in its kart as a living picture on a page. The kart stands on a stage of its own, which only this picture sees.</summary>
public sealed class ViewDriverPreview : ViewBase<ViewDriverPreviewParameters>
{
    /// <summary>Stages lie so far below the world, and from each other, that none is seen from another.</summary>
    private const float Depth = -400;
    private const float Between = 60;

    private static readonly HashSet<int> s_taken = [];

    private readonly RawImage m_driverPreviewImage = null!;
    private readonly CarPartPreviewController m_previewControllerTemplate = null!;
    private readonly RenderTextureCreator m_renderTextureCreator = null!;

    /// <summary>Shown without anybody's doing, for scenes that always show the same driver; empty where a page sets the view up.</summary>
    private readonly Characters[] m_character = [];
    private CarPartPreviewController? m_previewController;
    private Vector2 m_size;
    private int m_place;

    /// <summary>Comes when the kart is seen.</summary>
    public FastAction? OnPreviewReady { get; set; }

    public Bindable<bool> ImageReady { get; } = new();

    /// <summary>By this name the camera on the stage knows its texture.</summary>
    private string Id => $"driver preview {m_place}";

    /// <summary>The points that the picture has on the screen.</summary>
    private Vector2 Size => m_driverPreviewImage.RectTransform.Rect.Size * m_driverPreviewImage.RectTransform.PixelsPerUnit;

    public void HighlightParts(params IEnumerable<CarPart> parts) => m_previewController.OrNull()?.HighlightParts(parts);

    public void SetRotation(Quaternion rotation, bool instant) => m_previewController.OrNull()?.SetRotation(rotation, instant);

    protected override void OnSetup(ViewDriverPreviewParameters parameters)
    {
        CarPartPreviewController stage = m_previewController = Instantiate(m_previewControllerTemplate);
        m_place = Enumerable.Range(0, int.MaxValue).First(s_taken.Add);
        stage.Transform.Position = new Vector3(m_place * Between, Depth, 0);
        stage.GetComponentInChildren<RenderTextureCameraTarget>()!.Id = Id;
        MakeTexture();
        stage.OnPreviewReady += () =>
        {
            ImageReady.Value = true;
            stage.HighlightParts(parameters.HighlightPartsOnReady);
            OnPreviewReady.Invoke();
        };
        IReadOnlyDictionary<CarPartType, CarPart> parts = parameters.CarPartsOverride ?? CharactersManager.GetCharacterState(parameters.Character).CarParts;
        stage.Setup(parameters.Character, PlayerStateManager.Instance!.LocalPlayerState, CarPartsManager.CompleteCarParts(parameters.Character, parts));
    }

    protected override void OnShutdown()
    {
        s_taken.Remove(m_place);
        ImageReady.Value = false;
        m_driverPreviewImage.Texture = null;
        Destroy(m_previewController.OrNull()?.SceneObject);
        m_renderTextureCreator.Release();
        m_previewController = null;
    }

    protected override void OnEnable()
    {
        if (m_character is [var character])
        {
            Refresh(new ViewDriverPreviewParameters(character));
        }
    }

    protected override void OnDestroy() => Shutdown();

    /// <summary>The window may have another size now.</summary>
    protected override void LateUpdate()
    {
        if (IsSetup && m_size != Size)
        {
            MakeTexture();
        }
    }

    private void MakeTexture()
    {
        m_size = Size;
        m_driverPreviewImage.Texture = m_renderTextureCreator.Setup(m_size, Id);
    }
}
