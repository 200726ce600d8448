using Corvane.Backend;
using Corvane.Data.PowerUps;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Server.Accounts;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a box's dialog promises, held against what the server takes out of that box.</summary>
public sealed class BoxContentsTests : IDisposable
{
    /// <summary>Enough for the fewest and the most of everything to come up.</summary>
    private const int Openings = 2000;

    private static readonly (Rarities Rarity, string Sign)[] s_rarities =
        [(Rarities.Common, "rarity_common"), (Rarities.Rare, "rarity_rare"), (Rarities.SuperRare, "rarity_super_rare"), (Rarities.Mythical, "rarity_mythical")];

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(ChestCategory.Silver)]
    [InlineData(ChestCategory.Gold)]
    [InlineData(ChestCategory.Platinum)]
    [InlineData(ChestCategory.Emerald)]
    [InlineData(ChestCategory.SeasonChestLevel1)]
    public void The_chips_of_a_box_tell_the_least_that_it_ever_holds(ChestCategory category)
    {
        Assert.True(m_game.RunUntil(() => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty));
        var opened = new List<LastChest>();
        m_game.Change(state =>
        {
            var call = new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!);
            ChestType box = Chests.TypeOf(call, category);
            Chests.Fill(call, state.Chest(ChestOrigin.VictorySlot0), box, ChestStatus.Locked);
            byte[] player = state.encode();
            for (int i = 0; i < Openings; i++)
            {
                // always for the same player, who can use all of it
                call.Account.State = PlayerState.decode(player);
                call.State.LastChest = null;
                Chests.Open(call, box);
                opened.Add(call.State.LastChest!);
            }
            call.Account.State = state;
            // a higher league changes nothing about a box that is there
            state.Tier = Tiers.Tier10;
        });
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.chest_info, new ChestInfoDialogParameters(ChestOrigin.VictorySlot0));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing }));

        var expected = new List<string>();
        foreach ((Rarities rarity, string sign) in s_rarities)
        {
            Expect(sign, Amounts(GachaCardType.Glimlet, card => GlimletDefinition.Get((Glimlet)card)!.Rarity == rarity), static amounts => $"×{amounts.Min()}");
        }
        Expect("icon_kart_front", Amounts(GachaCardType.CarPart), static amounts => $"×{amounts.Min()}");
        Expect("resource_coin", Amounts(GachaCardType.SoftCurrencyA), Range);
        Expect("resource_prism", Amounts(GachaCardType.HardCurrencyA), Range);
        var rows = new List<HorizontalLayout>();
        DialogSystem.Instance.CurrentPage!.GetComponentsInChildren(includeInactive: false, rows);
        Assert.Equal(expected, rows.Where(row => row.SceneObject.Name == "chip").Select(chip => $"{chip.Transform.Children[0].GetComponent<Image>()!.Sprite!.Name} {chip.GetComponentInChildren<Text>()!.Content}"));

        int[] Amounts(GachaCardType kind, Func<int, bool>? counts = null) =>
            [.. opened.Select(box => box.Cards!.Where(cards => cards!.Type == kind).SelectMany(cards => cards!.Value!).Where(card => counts?.Invoke(card!.Type) != false).Sum(card => card!.Value))];

        void Expect(string sign, int[] amounts, Func<int[], string> write) => expected.AddRange(amounts.Min() > 0 ? [$"{sign} {write(amounts)}"] : []);

        static string Range(int[] amounts) => amounts.Min() == amounts.Max() ? $"{amounts.Min()}" : $"{amounts.Min()}–{amounts.Max()}";
    }
}
