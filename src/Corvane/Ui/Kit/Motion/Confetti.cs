namespace Corvane.Ui.Kit;

/// <summary>Lets coloured paper rain over its area once, each time that it is shown.</summary>
public sealed class Confetti : Component
{
    private const float FallSeconds = 3.2f;
    private const float TurnsInASecond = 0.8f;

    private static readonly Colour[] s_colours = [.. new[] { "#FFC928", "#F0334F", "#2BBB68", "#16C2CF", "#FF7D1F", "#FFFFFF" }.Select(Colour.Parse)];

    private readonly Image m_piece = null!;
    private readonly int m_count = 36;
    private Piece[] m_pieces = [];

    protected override void Awake() => m_pieces = [.. Enumerable.Range(0, m_count).Select(MakePiece)];

    protected override void OnEnable() => StartRoutine(CurveSteps.Run(FallSeconds * 2, Fall, () => Array.ForEach(m_pieces, piece => piece.Place.SceneObject.SetActive(false))));

    private Piece MakePiece(int index)
    {
        Image image = Instantiate(m_piece, Transform);
        image.Colour = s_colours[index % s_colours.Length];
        return new Piece((RectTransform)image.Transform, Random.Shared.NextSingle(), Random.Shared.NextSingle() * FallSeconds, Random.Shared.NextSingle() * MathF.Tau);
    }

    private void Fall(float time)
    {
        Rect area = ((RectTransform)Transform).Rect;
        foreach (Piece piece in m_pieces)
        {
            float share = (time - piece.Delay) / FallSeconds, turn = piece.Phase + (time * TurnsInASecond * MathF.Tau);
            piece.Place.SceneObject.SetActive(share is > 0 and < 1);
            piece.Place.LocalPosition = new Vector3(area.X + (area.Width * piece.Across) + (30 * MathF.Sin(turn)), area.Y + (area.Height * (1 - share)), 0);
            piece.Place.LocalEulerAngles = new Vector3(0, 0, turn * 60);
            piece.Place.LocalScale = new Vector3(1, MathF.Cos(turn), 1);        // paper turns over as it falls
        }
    }

    private readonly record struct Piece(RectTransform Place, float Across, float Delay, float Phase);
}
