using Corvane.Backend.Player;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Screens.Chests;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>
/// All about a driver: what it is good at by itself, without friends and with the parts that its kart begins with, how it drives, what its team earns, and its ranks.
/// </summary>
public sealed class DriverInfoPage : GuiPageContent<DriverInfoPageParameters>
{
    private readonly ViewCharacterState m_characterStateView = null!;
    private readonly TuneUpCardView[] m_statViews = [];
    private readonly ViewCharacterRank m_rankView = null!;
    private readonly RankLadder m_rankLadder = null!;
    private readonly GarageStage m_stage = null!;
    private DriverInfoPageParameters m_parameters = null!;

    /// <summary>The driver itself, and its other looks.</summary>
    private Characters[] m_variants = [];

    public Bindable<string> Title { get; } = new("");

    public Bindable<bool> HasVariants { get; } = new();

    public void Action_MoveToPreviousVariant() => MoveToVariant(-1);

    public void Action_MoveToNextVariant() => MoveToVariant(1);

    /// <summary>Takes the next rank, and unpacks what it brings. Whoever cannot pay for it is told so.</summary>
    public void Action_TakeRank()
    {
        CharacterState driver = CharactersManager.GetCharacterState(m_parameters.CharacterID);
        if (!driver.IsRankable)
        {
            return;
        }
        if (ResourceManager.CanAfford(CharactersManager.GetRankUpCost(driver.GetCharacterRankDefinition(driver.Rank.Level + 1)!)))
        {
            BundleOpeningPage.Show(answer => CharactersManager.Instance!.UpgradeCharacterRank(driver.Type, answer));
        }
        else
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(Strings.LABEL_CANNOT_AFFORD_RANK_UP), pushMessageToFront: false);
        }
    }

    protected override void OnShow(DriverInfoPageParameters parameters)
    {
        m_parameters = parameters;
        CharacterDefinition driver = CharacterDefinition.Get(CharacterDefinition.Get(parameters.CharacterID)!.VariantBaseID)!;
        m_variants = [driver.CharacterID, .. driver.Variants.Where(CharactersManager.Instance!.ClientVisibleCharacterIDs.Contains)];
        HasVariants.Value = m_variants.Length > 1;
        ShowCharacter();
        CharactersManager.OnCharacterRankUpComplete += ShowCharacter;       // a slow server may answer only now what the results have asked for
        AtHide(() => CharactersManager.OnCharacterRankUpComplete -= ShowCharacter);
    }

    private void MoveToVariant(int step)
    {
        m_parameters.CharacterID = m_variants[(Array.IndexOf(m_variants, m_parameters.CharacterID) + step + m_variants.Length) % m_variants.Length];
        ShowCharacter();
    }

    private void ShowCharacter()
    {
        Characters character = m_parameters.CharacterID;
        CharacterDefinition definition = CharacterDefinition.Get(character)!;
        Title.Value = definition.Name;
        m_characterStateView.Refresh(new ViewCharacterDefinitionParameters(character) { ShowSynergy = true });
        TuneUpCardView.ShowAll(
            m_statViews,
            [new StatModifierCharacter(definition), new CarPartsStatModifier(CarPartsManager.GetInitialCarPartsForCharacter(character).ToDictionary(part => part.CarPartType, part => part.CarPart))]);
        var rank = new ViewCharacterRankParameters(character, CharactersManager.GetCharacterState(character).Rank);
        m_rankView.Refresh(rank);
        m_rankLadder.Refresh(rank);
        m_stage.Show(character);
    }
}
