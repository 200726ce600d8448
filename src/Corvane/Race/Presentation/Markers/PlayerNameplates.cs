using Corvane.Race.Simulation;
using Quillon.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Gives every other racer a plate with its name: in races without teams, whose leaders bear cards of their own.</summary>
public sealed class PlayerNameplates : RacersView
{
    private readonly OffScreenPointers m_offScreenPointers = null!;
    private readonly AnimationCurve m_alphaCurve = AnimationCurve.Constant(1);
    private readonly AnimationCurve m_scaleCurve = AnimationCurve.Constant(1);

    /// <summary>One for each place in the session.</summary>
    private readonly PlayerNameplate[] m_nameplates = [];
    private readonly bool m_showPlayerNameplate;

    /// <summary>How clearly a plate is seen, from the least distance at 0 to the greatest at 1.</summary>
    public AnimationCurve AlphaCurve => m_alphaCurve;

    public AnimationCurve ScaleCurve => m_scaleCurve;

    protected override void SetUp(RaceCharactersManager racers)
    {
        for (int i = 0; i < m_nameplates.Length; i++)
        {
            Character? racer = racers.GetCharacterFromSessionIndex(i).OrNull();
            m_nameplates[i].SetTargetCharacter(racer is { IsLocalPlayer: true } && !m_showPlayerNameplate ? null : racer);
            m_offScreenPointers.Pointers.AddUnique(m_nameplates[i].Pointer);
        }
    }

    /// <summary>Names go at the finish line, and make room for a line of text, which would cover half of them.</summary>
    protected override void Update()
    {
        bool isTextShown = InfoBar.Instance.OrNull() is { IsShown: true };
        foreach (PlayerNameplate plate in m_nameplates)
        {
            plate.Pointer.Disabled = isTextShown || plate.TargetCharacter.OrNull() is { IsFinished: true };
        }
    }
}
