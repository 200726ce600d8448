using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Requests;

/// <summary>
/// Answers in place of the state server while there is none. The login brings what this device keeps; what the player may choose freely is changed as the
/// server would change it, and remembered for it; everything else changes nothing, which whoever asked takes for a no.
/// </summary>
public sealed class OfflineRequestBehaviour : RequestBehaviour
{
    private static readonly Dictionary<Endpoints, Func<byte[], Result>> s_answers = new()
    {
        [Endpoints.AccountLogin] = _ => new Result { LoginResult = Login() },
        [Endpoints.PlayerStateRefresh] = _ => new Result { PlayerStateRefreshResult = new PlayerStateRefreshResult { PlayerState = Player.ToRecord() } },
        [Endpoints.CardsSetCharacterLoadouts] = Change<SetCharacterLoadouts>(UpdateTypes.UpdateCharacterLoadout, CharacterLoadouts),
        [Endpoints.CardsSetGlimletLoadouts] = Change<SetGlimletLoadouts>(UpdateTypes.UpdateGlimletLoadout, GlimletLoadouts),
        [Endpoints.CardsSelectCharacterCarParts] = Change<SelectCharacterCarPartsRequest>(UpdateTypes.UpdateCharacterCarParts, request => new()
        {
            Characters = [new PlayerCharacter { Type = request.Character, CarParts = request.CarParts }],
        }),
        [Endpoints.ProfileLoadoutSetProfileLoadout] = Change<ProfileLoadoutSetProfileLoadout>(UpdateTypes.UpdateProfileLoadout, request => new()
        {
            ProfileLoadout = new StateServerApi.ProfileLoadout { Badges = request.Badges, Title = request.Title, Frame = request.Frame, Pattern = request.Pattern },
        }),
        [Endpoints.PlayerSetLegalData] = Change<SetLegalDataRequest>(UpdateTypes.SetLegalData, request => new()
        {
            Consent = new ConsentState
            {
                Age = request.Age,
                LastAgeSetTime = request.Age == Player.Age ? Player.Consent.LastAgeSetTime : ServerTime.CurrentTimeMS,
                LastConsentedAge = request.LastConsentedAge,
                LastConsentedTargetAge = request.LastConsentedTargetAge,
                LastConsentedLegalVersion = request.LastConsentedLegalVersion,
                LastConsentedCountryVersion = request.LastConsentedCountryVersion,
            },
        }),
        [Endpoints.FTUESetFTUEPhasesComplete] = Change<SetFTUEPhasesComplete>(UpdateTypes.FTUE, request => new() { Ftue = new FTUE { CompletedPhases = Complete(request.Phases ?? []) } }),
        [Endpoints.PlayerSetAnalyticsConsentData] = Change<SetAnalyticsConsentDataRequest>(UpdateTypes.SetAnalyticsConsentData, request => new()
        {
            Analytics = new StateServerApi.AnalyticsState { ConsentState = request.ConsentState },
        }),
        [Endpoints.PlayerSetAnalyticsSessionData] = Change<SetAnalyticsSessionDataRequest>(UpdateTypes.SetAnalyticsSessionData, request => new()
        {
            Analytics = new StateServerApi.AnalyticsState { BootCount = request.BootCount, SessionNumber = request.SessionNumber, SessionId = request.SessionId },
        }),
    };

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    /// <summary>Whether a request says what the player has chosen: it means the same however often it is said.</summary>
    public static bool IsChoice(Endpoints endpoint) => endpoint != Endpoints.AccountLogin && s_answers.ContainsKey(endpoint);

    /// <summary>Whether a request says who races, with what, or how the banner looks.</summary>
    public static bool IsOutfit(Endpoints endpoint) =>
        endpoint is Endpoints.CardsSetCharacterLoadouts or Endpoints.CardsSetGlimletLoadouts or Endpoints.CardsSelectCharacterCarParts or Endpoints.ProfileLoadoutSetProfileLoadout;

    /// <summary>What a login brings when this device alone answers it.</summary>
    public static LoginResult Login()
    {
        LoginResult login = ShippedData.Login(Language.GetLanguage().GetString());
        StateServerApi.PlayerState first = login.State!;
        login.State = PlayerStateFile.Load() ?? first;
        // what was kept before there was anything to win names none
        login.State.CarParts ??= first.CarParts;
        return login;
    }

    public override void Send(Request request, BinaryResponseCallback callback)
    {
        Result result = s_answers.TryGetValue(request.Endpoint, out Func<byte[], Result>? answer) ? answer(request.Body ?? []) : new Result();
        if (result.StateUpdates is not null)
        {
            OfflineChoices.Add(request, Player);
        }
        callback(Status.Success, result.encode());
    }

    /// <summary>Answers a request with one change of the player's state.</summary>
    private static Func<byte[], Result> Change<T>(UpdateTypes type, Func<T, PlayerStateDelta> change) where T : Message<T>, new() => body => new Result
    {
        StateUpdates =
        [
            new PlayerStateUpdate
            {
                UpdateId = Guid.NewGuid().ToString("N"),
                UpdateType = type,
                Time = ServerTime.CurrentTimeMS,
                Updates = [new PlayerStateUpdateOperation { Operation = UpdateOperations.Set, Delta = change(Message<T>.decode(body)) }],
            },
        ],
    };

    private static PlayerStateDelta CharacterLoadouts(SetCharacterLoadouts request) => new()
    {
        ActiveCharacterLoadout = request.ActiveCharacterLoadout,
        CharacterLoadouts =
        [
            .. from loadout in request.UpdatedLoadouts ?? []
               where loadout is not null
               select new LoadoutsCharacter
               {
                   Type = loadout.CharacterLoadout,
                   CharacterSlots = [.. from slot in loadout.Updates ?? [] where slot is not null select new SlotsCharacter { Type = slot.CharacterSlot, Character = slot.Character }],
               },
        ],
    };

    private static PlayerStateDelta GlimletLoadouts(SetGlimletLoadouts request) => new()
    {
        ActiveGlimletLoadout = request.ActiveGlimletLoadout,
        GlimletLoadouts =
        [
            .. from loadout in request.UpdatedLoadouts ?? []
               where loadout is not null
               select new LoadoutsGlimlet
               {
                   Type = loadout.GlimletLoadout,
                   GlimletSlots = [.. from slot in loadout.Updates ?? [] where slot is not null select new SlotsGlimlet { Type = slot.GlimletSlot, Glimlet = slot.Glimlet }],
               },
        ],
    };

    /// <summary>The chapters of the tutorial that are finished with these.</summary>
    private static int[] Complete(FTUEPhase[] phases)
    {
        int[] words = [.. Player.FTUE.CompletedPhases];
        foreach (int bit in phases.Select(FTUEPhaseDefinition.Get).OfType<FTUEPhaseDefinition>().Select(phase => phase.BitfieldIndex))
        {
            if (bit / FTUEState.WordSize >= words.Length)
            {
                Array.Resize(ref words, (bit / FTUEState.WordSize) + 1);
            }
            words[bit / FTUEState.WordSize] |= 1 << (bit % FTUEState.WordSize);
        }
        return words;
    }
}
