using Corvane.Data;
using Corvane.Data.Courses;
using Corvane.Meta.Roster;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

public class DataManagerTests
{
    public DataManagerTests() => App.Game.OpenContent();

    [Fact]
    public void A_login_without_data_uses_what_is_kept_and_drops_it_when_damaged()
    {
        LoginResult shipped = ShippedData.Login(nameof(Languages.EnglishUS));
        (shipped.GameDefinitionsCrc, shipped.LocalisationDataCrc) = (5, 4);
        Assert.True(DataManager.InitialiseDataFromLoginResult(shipped));
        Assert.False(DataManager.InitialiseDataFromLoginResult(shipped));
        Assert.Equal(5, DataManager.GetStoredGameDefinitionsCRC());

        // The server sends nothing that this device has already.
        var bare = new LoginResult { GameDefinitionsCrc = 5 };
        TierDefinition before = TierDefinition.Get(Tiers.Tier1)!;
        Assert.False(DataManager.InitialiseDataFromLoginResult(bare));
        Assert.NotSame(before, TierDefinition.Get(Tiers.Tier1));
        before = TierDefinition.Get(Tiers.Tier1)!;
        Assert.False(DataManager.InitialiseDataFromLoginResult(new LoginResult { GameDefinitionsCrc = 5, Ban = new PlayerBan { Banned = true } }));
        Assert.Same(before, TierDefinition.Get(Tiers.Tier1));

        // Bytes that mean nothing, and definitions without what every race needs.
        foreach (byte[] damaged in new byte[][] { [3, 1, 2], new ClientDataApi.GameDefinitions().encode() })
        {
            DataStore.Store(damaged, DataManager.GameDefinitionsDataStoreID, 6);
            DataManager.InitialiseDataFromLoginResult(bare);
            Assert.Equal(DataStore.InvalidCRC, DataStore.GetCRC(DataManager.GameDefinitionsDataStoreID));
            Assert.NotNull(TierDefinition.Get(Tiers.Tier1));
        }
    }

    [Fact]
    public void Kart_parts_change_the_handling_in_the_terms_of_cards()
    {
        DataManager.InitialiseDataFromLoginResult(ShippedData.Login(nameof(Languages.EnglishUS)));
        Assert.Equal(3, CarPartsManager.GetInitialCarPartsForCharacter(Characters.Drelk).Length);
        Assert.All(CarPartsManager.GetInitialCarPartsForCharacter(Characters.Drelk), part => Assert.Equal(0, Data.Drivers.CarPartDefinition.Get(part.CarPart)!.Handling.MaxSpeed));
        Assert.True(Data.Drivers.CarPartDefinition.Get(CarPart.DrelkRearSpd)!.Handling.MaxSpeed > 0);
        Assert.All(Data.Drivers.CarPartDefinition.GetAll(), part => Assert.Equal(part.Handling.MaximumRings, part.GetDisplayedStatValues(GachaCardType.CharacterPower).Second));
    }

    [Fact]
    public void Drivers_of_whom_only_newer_games_have_a_model_are_passed_over()
    {
        LoginResult newer = ShippedData.Login(nameof(Languages.EnglishUS));
        var definitions = ClientDataApi.GameDefinitions.decode(newer.GameDefinitions!);
        definitions.CharacterCards = [.. definitions.CharacterCards!, new() { Character = (Characters)7, Tag = "newcomer", Enabled = true }];
        newer.GameDefinitions = definitions.encode();
        DataManager.InitialiseDataFromLoginResult(newer);
        Assert.Null(Data.Drivers.CharacterDefinition.Get((Characters)7));
        Assert.NotNull(Data.Drivers.CharacterDefinition.Get(Characters.PopstarLirra));
    }

    [Fact]
    public void Ways_of_driving_keep_their_signs_when_game_or_server_is_older()
    {
        var definitions = ClientDataApi.GameDefinitions.decode(ShippedData.Login(nameof(Languages.EnglishUS)).GameDefinitions!);
        Assert.All(definitions.CharacterProfiles!, profile =>
        {
            Sprite sign = new Data.Drivers.CharacterProfileDefinition(profile!).Icon!;
            Assert.Same(sign, Engine.Resources.Load<Sprite>(profile!.AbilityVideo!));       // an older game shows it in place of the film
            profile.Image!.Icon = null;                                                     // an older server names it only there
            Assert.Same(sign, new Data.Drivers.CharacterProfileDefinition(profile).Icon);
        });
    }

    [Fact]
    public void Tracks_are_found_by_their_id_and_by_their_scene()
    {
        DataManager.InitialiseDataFromLoginResult(ShippedData.Login(nameof(Languages.EnglishUS)));
        TrackDefinition dunmere = TrackManager.GetDefinitionViaSceneName("dunmere_track_Easy_exported")!;
        Assert.Same(dunmere, TrackManager.GetDefinition(dunmere.TrackType));
        Assert.Equal((3, CharacterEffectType.TrackSurfaceSand),
            (TrackManager.GetTracksPerRaceModeDefinition(dunmere.TrackType)!.Laps, TrackManager.GetSurfaceEffect(TrackSurfaceTypes.Sand)));
        Assert.Null(TrackManager.GetDefinitionViaSceneName("DUNMERE_track_easy_exported"));
    }
}
