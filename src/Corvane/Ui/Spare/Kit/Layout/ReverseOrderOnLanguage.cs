using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Turns the order of what is in it round in some languages, for what does not follow the reading direction by itself.</summary>
public sealed class ReverseOrderOnLanguage : Component
{
    private readonly Languages[] m_languagesToReverse = [];

    protected override void Awake()
    {
        if (m_languagesToReverse.Contains(Language.GetLanguage()))
        {
            ReverseChildren();
        }
    }

    private void ReverseChildren()
    {
        for (int last = Transform.Children.Count - 1; last > 0; last--)
        {
            Transform.Children[0].SiblingIndex = last;
        }
    }
}
