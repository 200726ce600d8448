using ClientDataApi;
using Protocol;
using Server.Accounts;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Which drivers and kart parts a player has, and how others are won.</summary>
public sealed class BelongingsTests : VisitedServer
{
    private Account Anna => m_server.Accounts.All.Single();

    private PlayerState State => Anna.State;

    [Fact]
    public async Task Nobody_races_with_what_is_still_to_be_won()
    {
        Assert.True(State.Owns(CarPart.ZephroFrontNeu) && State.Owns(CarPart.LirraFrontSpd) && !State.Owns(CarPart.ZephroFrontSpd) && !State.Owns(CarPart.LirraFrontSpdGold));
        await m_anna.Fail("/CardsSetCharacterLoadouts", Team(CharacterLoadout.Loadout1, Characters.Zarnox), ErrorCodes.LoadoutItemLocked);
        await m_anna.Fail("/CardsSelectCharacterCarParts", Wear(CarPart.ZephroFrontSpd), ErrorCodes.LoadoutItemLocked);

        // the rivals in practice may be anybody, but nobody races as them
        await m_anna.Do("/CardsSetCharacterLoadouts", Team(CharacterLoadout.Loadout2, Characters.Borlan), UpdateTypes.UpdateCharacterLoadout);
        await m_anna.Fail("/CardsSetCharacterLoadouts", new SetCharacterLoadouts { ActiveCharacterLoadout = CharacterLoadout.Loadout2 }, ErrorCodes.LoadoutItemLocked);
    }

    [Fact]
    public async Task Leagues_boxes_and_offers_bring_them()
    {
        State.Tier = Tiers.Tier3;
        await m_anna.Ask("/PlayerGetUpdates", new GetUpdatesRequest());
        Assert.Equal((true, true, false), (State.Owns(Characters.Tolvek), State.Owns(Characters.Ferrodyne), State.Owns(Characters.Zarnox)));

        var call = new Call(m_server, Anna);
        var parts = new HashSet<CarPart>();
        for (int i = 0; i < 27; i++)
        {
            CarPart part = Belongings.DrawPart(call, Rarities.Rare);
            Assert.True(Belongings.GivePart(call, part) && parts.Add(part));
        }
        // the karts of the team come first, then those of the others
        Characters[] team = [Characters.Zephro, Characters.Flimmo, Characters.Pimblet];
        Assert.All(parts, part => Assert.Contains(Array.Find(m_server.Game.Definitions.CarParts!, one => one!.CarPart == part)!.Character, team));
        Assert.NotEqual(0, (int)Belongings.DrawPart(call, Rarities.Rare));
        await m_anna.Do("/CardsSelectCharacterCarParts", Wear(CarPart.ZephroFrontSpd), UpdateTypes.UpdateCharacterCarParts);
    }

    [Fact]
    public void A_box_that_names_a_kart_part_brings_it()
    {
        ChestTypeDefinition box = m_server.Game.Definitions.ChestType!.First(one => one!.ChestSubTypeData!.Any(part => part!.GachaDrawType == GachaDrawType.CarPart))!;
        box.ChestSubTypeData!.First(part => part!.GachaDrawType == GachaDrawType.CarPart)!.DrawsData![0]!.SpecificCards = [GachaCard.LirraFrontSpdGold];
        Chests.Open(new Call(m_server, Anna), box.ChestType);
        Assert.True(State.Owns(CarPart.LirraFrontSpdGold));
    }

    /// <param name="days">On which the player comes.</param>
    /// <param name="first">The day that brings the first driver.</param>
    /// <param name="second">And the second.</param>
    /// <param name="claimsAll">The game claims each day, not drivers alone.</param>
    [Theory]
    [InlineData(new[] { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14 }, 3, 6, true)]
    [InlineData(new[] { 1, 2, 3, 4, 5, 6, 7 }, 3, 6, false)]
    [InlineData(new[] { 1, 2, 4, 5, 6, 7, 8 }, 4, 7, true)]                 // a gift waits for who stays away
    [InlineData(new[] { 1, 3, 6, 7 }, 3, 6, true)]                          // days without one do not
    [InlineData(new[] { 1, 40, 41, 90 }, 40, 90, false)]
    public async Task Two_drivers_come_as_gifts_when_the_game_says_so(int[] days, int first, int second, bool claimsAll)
    {
        var claim = new ClaimGiftRequest { FreeGiftType = FreeGiftType.Giveaway };
        var came = new List<(int Day, Characters Driver)>();
        int today = 1;
        foreach (int day in days)
        {
            m_server.Clock.Advance(TimeSpan.FromDays(day - today));
            today = day;
            Characters[] before = Owned();
            // games of today claim days without a driver, too; those of yesterday claim drivers alone
            if (claimsAll || day == first || day == second)
            {
                await m_anna.Ask("/ClaimGift", claim);
                came.AddRange(Owned().Except(before).Select(driver => (day, driver)));
            }
        }
        Assert.Equal([(first, Characters.Borlan), (second, Characters.Quessil)], came);
        Assert.Equal(Owned().Length, State.Counter(Counters.CharsUnlocked).Value);
    }

    /// <param name="isTaken">The rank was taken before there was such a driver, of whom the account has no record.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_third_rank_brings_a_driver_in_other_clothes(bool isTaken)
    {
        Characters[] before = Owned();
        State.Characters = [.. State.Characters!.Where(driver => !isTaken || driver!.Type != Characters.PopstarLirra)];
        State.Character(Characters.Lirra).Rank = new CharacterRank { Level = isTaken ? 3 : 2, Xp = 1000 };
        await (isTaken ? (Task)m_anna.Login() : m_anna.Do("/CharacterRankUp", new RankUpCharacterRequest { Character = Characters.Lirra }, UpdateTypes.CharacterRankUp));
        Assert.Equal([Characters.PopstarLirra], Owned().Except(before));
        Assert.Equal([CarPart.LirraFrontSpd, CarPart.LirraRearSpd, CarPart.LirraWheelsSpd], State.Character(Characters.PopstarLirra).CarParts!.Select(part => part!.Value));

        // she takes Lirra's place in a team, wears the same kart parts, and nobody else's
        await m_anna.Do("/CardsSetCharacterLoadouts", Team(CharacterLoadout.Loadout1, Characters.PopstarLirra), UpdateTypes.UpdateCharacterLoadout);
        await m_anna.Fail("/CardsSetCharacterLoadouts", Team(CharacterLoadout.Loadout1, Characters.PopstarLirra, Characters.Lirra), ErrorCodes.InvalidParameters);
        var wear = new SelectCharacterCarPartsRequest { Character = Characters.PopstarLirra, CarParts = [new CarPartTypePair { Type = CarPartType.Front, Value = CarPart.LirraFrontNeu }] };
        await m_anna.Do("/CardsSelectCharacterCarParts", wear, UpdateTypes.UpdateCharacterCarParts);
        wear.CarParts[0]!.Value = CarPart.ZephroFrontNeu;
        await m_anna.Fail("/CardsSelectCharacterCarParts", wear, ErrorCodes.CarPartCharacterMismatch);
    }

    [Fact]
    public async Task Who_has_no_kart_parts_of_his_own_wears_those_of_a_friend_and_still_races_beside_him()
    {
        Belongings.GiveDriver(new Call(m_server, m_server.Accounts.Find(m_anna.AccountId)!), Characters.Skarn);
        await m_anna.Do("/CardsSetCharacterLoadouts", Team(CharacterLoadout.Loadout1, Characters.Skarn, Characters.Noctel), UpdateTypes.UpdateCharacterLoadout);
        var wear = new SelectCharacterCarPartsRequest { Character = Characters.Skarn, CarParts = [new CarPartTypePair { Type = CarPartType.Front, Value = CarPart.NoctelFrontTch }] };
        await m_anna.Do("/CardsSelectCharacterCarParts", wear, UpdateTypes.UpdateCharacterCarParts);
        wear.CarParts[0]!.Value = CarPart.ZephroFrontNeu;
        await m_anna.Fail("/CardsSelectCharacterCarParts", wear, ErrorCodes.CarPartCharacterMismatch);
    }

    [Fact]
    public async Task Games_from_before_there_were_variants_are_told_of_none()
    {
        Assert.Contains(await Drivers(RaceVersion.Current), driver => driver!.VariantBase != 0);
        Assert.All(await Drivers(RaceVersion.WithoutVariants), driver => Assert.True(driver!.VariantBase == 0 && driver.Character != Characters.Skarn));

        async Task<ClientDataApi.CharacterDefinition?[]> Drivers(int version) =>
            ClientDataApi.GameDefinitions.decode((await m_anna.Ask("/accounts/login", new LoginRequest { RaceServerApiHash = version })).LoginResult!.GameDefinitions!).CharacterCards!;
    }

    [Fact]
    public async Task Who_played_before_there_was_anything_to_win_keeps_what_they_use()
    {
        foreach (PlayerCharacter? driver in State.Characters!)
        {
            State.Cards(driver!.Type, GachaCardType.CharacterSpeed).Level = 1;
        }
        State.CharacterLoadouts![0]!.CharacterSlots![2]!.Character = Characters.Drelk;
        State.Character(Characters.Borlan).Uses = 3;
        State.Character(Characters.Zephro).CarParts = [new CarPartTypePair { Type = CarPartType.Front, Value = CarPart.ZephroFrontPwrGold }];
        State.CarParts = null;
        await m_anna.Login();
        Assert.Equal([Characters.Borlan, Characters.Drelk], Owned().Intersect([Characters.Borlan, Characters.Quessil, Characters.Tolvek, Characters.Zarnox, Characters.Ferrodyne, Characters.Drelk]).Order());
        Assert.True(State.Owns(CarPart.ZephroFrontPwrGold) && !State.Owns(CarPart.ZephroRearPwrGold));
        Assert.Equal(Owned().Length, State.Counter(Counters.CharsUnlocked).Value);
    }

    [Fact]
    public async Task An_older_account_has_the_looks_that_everybody_has()
    {
        State.ProfileItems = [.. State.ProfileItems!.Where(item => item!.Type is not (ProfileItem.Line2Frame or ProfileItem.FadeInPattern))];
        await m_anna.Login();
        Assert.True(State.Owns(ProfileItem.Line2Frame) && State.Owns(ProfileItem.FadeInPattern));
    }

    private Characters[] Owned() => [.. State.Characters!.Select(one => one!.Type).Where(State.Owns)];

    private static SetCharacterLoadouts Team(CharacterLoadout team, Characters leader, Characters second = 0) => new()
    {
        UpdatedLoadouts =
        [
            new UpdateCharacterLoadout
            {
                CharacterLoadout = team,
                Updates = [new UpdateCharacterSlot { CharacterSlot = CharacterSlot.Slot1, Character = leader }, new UpdateCharacterSlot { CharacterSlot = CharacterSlot.Slot2, Character = second }],
            },
        ],
    };

    private static SelectCharacterCarPartsRequest Wear(CarPart part) => new() { Character = Characters.Zephro, CarParts = [new CarPartTypePair { Type = CarPartType.Front, Value = part }] };
}
