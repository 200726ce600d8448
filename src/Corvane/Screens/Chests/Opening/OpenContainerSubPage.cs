using System.Collections;
using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Screens.Adverts;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Lets the player unpack boxes card by card, and shows at the end all that came. Each box and each card takes its press; who has seen enough skips to the end.</summary>
public sealed class OpenContainerSubPage : GuiPageContent<ContentOpeningPageParameters>
{
    private const float DropSeconds = 0.3f;
    private const float CardSeconds = 0.22f;

    /// <summary>Coins and the like are counted so long, however many they are.</summary>
    private const float CountSeconds = 0.6f;

    /// <summary>So long a power-up is seen to be unlocked before the cards that are left are counted.</summary>
    private const float UnlockedSeconds = 0.7f;

    /// <summary>How often the count is heard.</summary>
    private const int CountTicks = 8;

    /// <summary>Real seconds after which nobody waits any longer for what was asked. Once it comes, it is shown at home.</summary>
    private const float LongestAnswer = 60;

    private static readonly Colour s_calmRays = Colour.Parse("#16C2CF66");

    private readonly RectTransform m_chestRoot = null!;
    private readonly ViewSourcedContent m_source = null!;
    private readonly GatchaCardView m_contentView = null!;
    private readonly Transform m_openedRoot = null!;
    private readonly OpenedCard m_openedTemplate = null!;
    private readonly Transform m_summaryRoot = null!;
    private readonly GatchaCardView m_summaryObjectTemplate = null!;
    private readonly WonView m_won = null!;
    private readonly QXAdvertisementButton m_double = null!;
    private readonly PlayerPace m_pace = new();
    private readonly List<Characters> m_newDrivers = [];
    private readonly List<CarPart> m_newParts = [];

    /// <summary>The power-ups for whose next level the server was asked, and has not answered.</summary>
    private readonly HashSet<Glimlet> m_rising = [];
    private List<SourcedContent> m_sources = [];

    private enum Part { Waiting, Opening, Summary, Won }

    public Bindable<bool> IsWaitingForContent { get; } = new();

    /// <summary>Boxes are being unpacked; after that there is the summary.</summary>
    public Bindable<bool> IsOpening { get; } = new();

    public Bindable<bool> ShowDoneButton { get; } = new();

    /// <summary>A driver or kart parts are new, and have the page for themselves.</summary>
    public Bindable<bool> IsWon { get; } = new();

    /// <summary>One thing has come, and not in a box: its card stays until it is collected, and there is nothing to sum up.</summary>
    public Bindable<bool> IsOnlyThing { get; } = new();

    /// <summary>The box can be had a second time.</summary>
    public Bindable<bool> CanDouble { get; } = new();

    /// <summary>How many cards are left in the box.</summary>
    public Bindable<bool> HasTapsLeft { get; } = new();

    public Bindable<string> TapsLeft { get; } = new("");

    /// <summary>What the next press does.</summary>
    public Bindable<string> TapLabel { get; } = new("");

    /// <summary>Of the rays behind everything.</summary>
    public Bindable<Colour> RaysColour { get; } = new(s_calmRays);

    /// <summary>The player wants to go on. Whoever has pressed beside the button finds it again with the keys.</summary>
    public void Action_OnInteraction()
    {
        m_pace.Press();
        SetSelectedSceneObject(FirstSelected, forceSelection: false);
    }

    /// <summary>The player has seen everything.</summary>
    public void Action_MoveToNextScreen()
    {
        if (ShowNextWon())
        {
            return;
        }
        if (ParentPage.PageParameters is ContentOpeningPageParameters { PageToMoveTo: not MenuPageIdentifier.None } parameters)
        {
            MenuSystem.Instance.MoveToPage(parameters.PageToMoveTo, replaceCurrent: true);
        }
        else
        {
            ParentPage.Close();
        }
    }

    /// <summary>Nothing is lost by wanting to leave early: the way out leads past all that came.</summary>
    public override void OnBack()
    {
        if (IsOpening && !IsOnlyThing)
        {
            Action_Skip();
        }
        else
        {
            Action_GoOn();
        }
    }

    /// <summary>The player wants to see at once all that is still to come.</summary>
    public void Action_Skip() => m_pace.Skip();

    /// <summary>One button leads from card to card and collects them, so whoever presses on means that, too.</summary>
    public void Action_GoOn()
    {
        if (ShowDoneButton || IsWon)
        {
            Action_MoveToNextScreen();
        }
        else
        {
            Action_OnInteraction();
        }
    }

    protected override void OnShow(ContentOpeningPageParameters parameters)
    {
        AtHide(ResourceManager.UnfreezeAllResources);
        StartRoutine(GoOnIfFailed(StartRoutine(Open(parameters)), parameters));
    }

    /// <summary>What cannot be shown keeps nobody here: the player has it all the same.</summary>
    private IEnumerator GoOnIfFailed(Routine opening, ContentOpeningPageParameters parameters)
    {
        yield return opening;
        if (opening.Failure is not null)
        {
            MarkAsSeen(parameters);
            Action_MoveToNextScreen();
        }
    }

    private static void Clear(Transform root)
    {
        foreach (Transform child in root.Children.ToArray())
        {
            Destroy(child.SceneObject);
        }
    }

    private void Enter(Part part)
    {
        IsWaitingForContent.Value = part == Part.Waiting;
        IsOpening.Value = part == Part.Opening;
        ShowDoneButton.Value = part == Part.Summary;
        IsWon.Value = part == Part.Won;
        if (ParentPage.IsUsable)
        {
            SetSelectedSceneObject(FirstSelected, forceSelection: false);
        }
    }

    /// <summary>Whoever and whatever is new comes one after the other, drivers first.</summary>
    private bool ShowNextWon()
    {
        if (m_newDrivers.Count == 0 && m_newParts.Count == 0)
        {
            return false;
        }
        Enter(Part.Won);
        RaysColour.Value = s_calmRays;
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        if (m_newDrivers.Count > 0)
        {
            Characters driver = m_newDrivers[0];
            m_newDrivers.RemoveAt(0);
            m_won.Show(driver);
        }
        else
        {
            m_won.Show(WonView.TakeBatch(m_newParts));
        }
        return true;
    }

    /// <summary>What came a second time lies with what came first.</summary>
    private void Double(ContentReceived content)
    {
        CanDouble.Value = false;
        Clear(m_summaryRoot);
        IReadOnlyList<GatchaCardDelta> before = SourcedContent.Summarise(m_sources);
        m_sources = SourcedContent.Group([.. m_sources.SelectMany(source => source.Content), .. content.GatchaCardDeltas.Where(IsShown)]);
        ShowSummary(SourcedContent.Summarise(m_sources), before);
    }

    private void NoteWon(ContentReceived content)
    {
        m_newDrivers.Clear();
        m_newParts.Clear();
        m_newDrivers.AddRange(content.GatchaCardDeltas.Where(card => card.GatchaCardType == GachaCardType.CharacterSpeed).Select(card => (Characters)card.Target));
        m_newParts.AddRange(content.GatchaCardDeltas.Where(card => card.GatchaCardType == GachaCardType.CarPart).Select(card => (CarPart)card.Target));
    }

    private IEnumerator Open(ContentOpeningPageParameters parameters)
    {
        Clear(m_openedRoot);
        Clear(m_summaryRoot);
        m_contentView.SetActive(false);
        m_source.Shutdown();
        IsOnlyThing.Value = false;
        Enter(Part.Waiting);
        m_double.OnRewarded = Double;
        double latest = Time.UnscaledNow + LongestAnswer;
        while (parameters is { Content: null, Failed: false })
        {
            if (Time.UnscaledNow > latest)
            {
                parameters.IsGivenUp = true;
                Action_MoveToNextScreen();
                yield break;
            }
            yield return null;
        }
        if (parameters is { IsRevealed: false, Content: { } content })
        {
            NoteWon(content);
        }
        List<SourcedContent> sources = m_sources = SourcedContent.Group((parameters.Content?.GatchaCardDeltas ?? []).Where(IsShown));
        if (sources.Count == 0)
        {
            MarkAsSeen(parameters);
            Action_MoveToNextScreen();
            yield break;
        }
        if (!parameters.IsRevealed)
        {
            Enter(Part.Opening);
            m_pace.Begin();
            foreach (SourcedContent source in sources)
            {
                yield return Unpack(source);
            }
            yield return RaiseUnseen();
            MarkAsSeen(parameters);
            if (IsOnlyThing)
            {
                ResourceManager.UnfreezeAllResources();
                yield return WaitForCard();
                Action_MoveToNextScreen();
                yield break;
            }
            CanDouble.Value = parameters.Content!.CanBeDoubled && m_double.IsOffered;
        }
        ShowContainer(sources[^1], isOpen: true);
        ShowSummary(SourcedContent.Summarise(sources));
    }

    private static void MarkAsSeen(ContentOpeningPageParameters parameters)
    {
        parameters.IsRevealed = true;
        UnseenContent.Instance!.Forget();
    }

    /// <summary>Drivers and kart parts have no cards, but come alive when all cards are seen.</summary>
    private static bool IsShown(GatchaCardDelta card) =>
        card.IsProfileItem || card.GatchaCardType is GachaCardType.Glimlet or GachaCardType.SoftCurrencyA or GachaCardType.HardCurrencyA or GachaCardType.XP;

    /// <param name="source">A box or a bundle.</param>
    private IEnumerator Unpack(SourcedContent source)
    {
        Clear(m_openedRoot);
        OpenedCard[] places = [.. source.Content.Select(_ => Instantiate(m_openedTemplate, m_openedRoot))];
        ShowContainer(source, isOpen: false);
        IsOnlyThing.Value = m_sources.Count == 1 && places.Length == 1 && !m_source.HasLid;
        ShowTapsLeft(IsOnlyThing ? 0 : places.Length);
        if (m_source.HasContainer && !IsOnlyThing && !m_pace.IsSkipped)
        {
            TapLabel.Value = StringTable.GetString(m_source.HasLid ? Strings.LABEL_TAP_TO_OPEN : Strings.BUTTON_NEXT_CARD);
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.ChestAppear);
            yield return m_pace.Move(DropSeconds, time => m_chestRoot.LocalScale = new Vector3(float.Lerp(1.6f, 1, EaseUtilities.OutBack(time))));
            if (m_source.HasLid)
            {
                yield return m_pace.Wait();
            }
        }
        ShowContainer(source, isOpen: true);
        for (int i = 0; i < places.Length; i++)
        {
            var card = new GatchaCardViewParameters(source.Content[i]) { StillToCome = GetStillToCome(source.Content[i]) };
            ShowTapsLeft(places.Length - i - 1);
            if (!m_pace.IsSkipped)
            {
                yield return Reveal(card);
            }
            LetGo(card);
            places[i].Show(card);
        }
    }

    private int GetStillToCome(GatchaCardDelta card) => m_sources.SelectMany(source => source.Content).SkipWhile(one => one != card).Skip(1)
        .Where(one => one.GatchaCardType == card.GatchaCardType && one.Target == card.Target).Sum(one => one.AmountDelta);

    /// <summary>The counters show what a card has brought, and not yet what others will.</summary>
    private static void LetGo(GatchaCardViewParameters card)
    {
        if (card.GatchaCardDelta.GatchaCardType is GachaCardType.SoftCurrencyA or GachaCardType.HardCurrencyA)
        {
            ResourceManager.HoldBack((Tarvo.Enums.Resources)card.GatchaCardDelta.Target, card.StillToCome, BundleOpeningPage.LongestOpening);
        }
    }

    private void ShowContainer(SourcedContent source, bool isOpen) => m_source.Refresh(new ViewSourcedContentParameters(source) { IsOpen = isOpen });

    private void ShowTapsLeft(int count)
    {
        HasTapsLeft.Value = count > 0;
        TapsLeft.Value = count.ToString("n0", CultureInfo.CurrentCulture);
    }

    /// <summary>A card rises from the box, counts up, and waits until the player goes on.</summary>
    private IEnumerator Reveal(GatchaCardViewParameters parameters)
    {
        GatchaCardDelta card = parameters.GatchaCardDelta;
        var view = (RectTransform)m_contentView.Transform;
        Vector3 place = view.LocalPosition, box = m_source.HasContainer ? m_chestRoot.LocalPosition : place;
        m_contentView.Refresh(parameters);
        m_contentView.BeginCount();
        RaysColour.Value = card.Rarity == Rarities.Common ? s_calmRays : m_contentView.RarityColour.Value with { A = 0.62f };
        TapLabel.Value = StringTable.GetString(IsOnlyThing ? "BUTTON_COLLECT" : "BUTTON_NEXT_CARD");
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(card.Rarity switch
        {
            Rarities.Common => QXAudioTypes.ChestOpenCommon,
            Rarities.Rare => QXAudioTypes.ChestOpenRare,
            _ => QXAudioTypes.ChestOpenMythic,
        });
        m_contentView.SetActive(true);
        yield return m_pace.Move(CardSeconds, time =>
        {
            view.LocalPosition = Vector3.Lerp(box, place, EaseUtilities.OutCubic(time));
            view.LocalScale = new Vector3(float.Lerp(0.2f, 1, EaseUtilities.OutBack(time)));
        });
        bool isTooEarly = m_pace.IsPressed;                                 // nobody has seen the card yet
        yield return Count(parameters);
        if (isTooEarly)
        {
            m_pace.UsePress();
        }
        if (!m_pace.IsPressed && m_contentView.HasMore)
        {
            yield return m_pace.Move(UnlockedSeconds, static _ => { });
            if (!m_pace.IsPressed)
            {
                m_contentView.TurnToRest();
                yield return CountUp(isHeard: true);
            }
        }
        if (card.GatchaCardType == GachaCardType.Glimlet && parameters.StillToCome == 0)
        {
            while (!m_pace.IsPressed && GlimletManager.CanRiseAtOnce((Glimlet)card.Target))
            {
                int level = LevelOf((Glimlet)card.Target);
                yield return Raise((Glimlet)card.Target);
                if (LevelOf((Glimlet)card.Target) == level || m_pace.IsPressed)
                {
                    break;
                }
                QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
                m_contentView.BeginNextLevel();
                yield return CountUp(isHeard: true);
            }
        }
        if (!IsOnlyThing)
        {
            yield return WaitForCard();
            m_contentView.SetActive(false);
        }
    }

    /// <summary>The player may have gone on already.</summary>
    private IEnumerator WaitForCard()
    {
        if (!m_pace.IsPressed)
        {
            yield return m_pace.Wait();
        }
    }

    /// <summary>The count is heard and ends with a pop, for a power-up that it unlocks with a flourish; coins, prisms and experience fly to their counters.</summary>
    private IEnumerator Count(GatchaCardViewParameters parameters)
    {
        GatchaCardDelta card = parameters.GatchaCardDelta;
        yield return CountUp(isHeard: card.AmountDelta > 1);
        m_contentView.EndCount();
        if (m_contentView.IsGlimlet && m_contentView.IsNew)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        }
        LetGo(parameters);
        MovingParticleManager.ParticleType flying = card.GatchaCardType switch
        {
            GachaCardType.SoftCurrencyA => MovingParticleManager.ParticleType.SoftCurrencyA,
            GachaCardType.HardCurrencyA => MovingParticleManager.ParticleType.HardCurrencyA,
            GachaCardType.XP => MovingParticleManager.ParticleType.XP,
            _ => MovingParticleManager.ParticleType.None,
        };
        MovingParticleManager.Instance.OrNull()?.Spawn(flying, m_contentView.Transform);
    }

    private static int LevelOf(Glimlet powerUp) => GlimletManager.GetGlimletState(powerUp).Glimlet.Level;

    /// <summary>Asks for the next level of a power-up. Whoever does not wait for the answer has the level once it comes.</summary>
    private IEnumerator Raise(Glimlet powerUp)
    {
        if (m_rising.Add(powerUp))
        {
            GlimletManager.Instance!.UpgradeGlimlet(powerUp, new ResourceAmount(Tarvo.Enums.Resources.SoftCurrencyA, 0), _ => m_rising.Remove(powerUp));
        }
        while (m_rising.Contains(powerUp) && !m_pace.IsPressed)
        {
            yield return null;
        }
    }

    /// <summary>The same for cards that the player has not waited for. A press goes on without the answers.</summary>
    private IEnumerator RaiseUnseen()
    {
        Glimlet[] powerUps = [.. m_sources.SelectMany(source => source.Content).Where(card => card.GatchaCardType == GachaCardType.Glimlet).Select(card => (Glimlet)card.Target).Distinct().Where(GlimletManager.CanRiseAtOnce)];
        if (powerUps.Length > 0)
        {
            m_pace.Begin();
        }
        foreach (Glimlet powerUp in powerUps)
        {
            for (int level = -1; level < LevelOf(powerUp) && GlimletManager.CanRiseAtOnce(powerUp) && !m_pace.IsPressed;)
            {
                level = LevelOf(powerUp);
                yield return Raise(powerUp);
            }
        }
    }

    /// <summary>
    /// A press ends the count. It also goes on from the last card of a box, which the summary shows again, and from what only flies to its counter. That a power-up
    /// is new is seen whatever the player presses.
    /// </summary>
    private IEnumerator CountUp(bool isHeard)
    {
        var ticks = new CountingTicks(CountTicks);
        yield return m_pace.GoOn(m_contentView.IsGlimlet ? m_contentView.SecondsToCount : CountSeconds, share =>
        {
            m_contentView.ShowCount(share);
            if (isHeard)
            {
                ticks.Reach(share);
            }
        });
        if (m_contentView.IsGlimlet && (HasTapsLeft || IsOnlyThing || m_contentView.IsNew))
        {
            m_pace.UsePress();
        }
    }

    /// <param name="cards">All that came.</param>
    /// <param name="before">What of it was shown already, from where the amounts go on.</param>
    private void ShowSummary(IReadOnlyList<GatchaCardDelta> cards, IReadOnlyList<GatchaCardDelta>? before = null)
    {
        foreach (GatchaCardDelta card in cards)
        {
            GatchaCardView view = Instantiate(m_summaryObjectTemplate, m_summaryRoot);
            view.Setup(new GatchaCardViewParameters(card));
            if (before is not null)
            {
                view.CountToMultipliedValues(before.Where(one => one.GatchaCardType == card.GatchaCardType && one.Target == card.Target).Sum(one => one.AmountDelta));
            }
        }
        RaysColour.Value = s_calmRays;
        TapLabel.Value = StringTable.GetString("BUTTON_COLLECT");
        ResourceManager.UnfreezeAllResources();                             // all has been seen
        Enter(Part.Summary);
    }
}
