/*
 * Builds a CardShelf from a small piece of scene XML, moves it by wheel, drag or turn, and reads
 * the order of the cards from their horizontal places. Show names the cards by number and puts
 * card 0 in the middle, where the chosen card belongs. The shelf glides, so frames run after a
 * move before places are compared.
 */
using System.Xml.Linq;
using Corvane.Ui.Kit;

namespace Corvane.Tests;

/// <summary>Cards side by side, in a row or in the ring of the other games.</summary>
public sealed class ShelfTests : IDisposable
{
    private readonly InputRig m_game = new();

    public void Dispose() => m_game.Dispose();

    /// <summary>
    /// Each way back chooses the card before. In a ring of three, four drags lead from 0 over 2, 1
    /// and 0 to 2, with 1 at its left and 0 at its right: "1 2 0". A row stops at card 0, and its
    /// card 2 is too far off to be active, which leaves "0 1".
    /// </summary>
    [Theory]
    [InlineData(true, 3, "", "2 0 1")]
    [InlineData(true, 3, "wheel", "1 2 0")]
    [InlineData(true, 3, "drag", "1 2 0")]
    [InlineData(true, 3, "drag drag drag drag", "1 2 0")]
    [InlineData(true, 1, "drag wheel", "0")]
    [InlineData(false, 3, "drag wheel", "0 1")]
    public void Only_in_a_ring_the_last_card_stands_before_the_first(bool isRing, int count, string waysBack, string expected)
    {
        CardShelf shelf = Show(isRing, count);
        foreach (string way in waysBack.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var pointer = new PointerEventData(EventSystem.Current!, 1) { ScrollDelta = Vector2.UnitY, Delta = new Vector2(900, 0) };
            if (way == "wheel")
            {
                shelf.OnScroll(pointer);
            }
            else
            {
                shelf.OnBeginDrag(pointer);
                shelf.OnDrag(pointer);
                pointer.Delta = default;
                for (int i = 0; i < 20; i++)
                {
                    shelf.OnDrag(pointer);                                  // it rests, so that the cards are not flung
                }
                shelf.OnEndDrag(pointer);
            }
            m_game.Frames(30);
        }
        Assert.Equal(expected, string.Join(' ', shelf.Cards.Where(card => card.SceneObject.ActiveSelf).OrderBy(PlaceOf).Select(card => card.Name)));
        Assert.Equal(0, PlaceOf(shelf.Chosen!));
    }

    [Fact]
    public void Two_quick_turns_go_on_the_same_way_although_back_would_be_shorter()
    {
        CardShelf shelf = Show(isRing: true, 3);
        shelf.Action_Turn(1);
        shelf.Action_Turn(1);
        m_game.Frames(2);
        // Card 2 is one step back from card 0 but two steps forward. Card 0 moving to the left
        // shows that the shelf goes forward; by the shorter way it would move to the right.
        Assert.True(PlaceOf(shelf.Cards[0]) < 0);
        m_game.Frames(30);
        Assert.Equal(0, PlaceOf(shelf.Cards[2]));
    }

    private static float PlaceOf(ShelfCard card) => ((RectTransform)card.Transform).AnchoredPosition.X;

    private CardShelf Show(bool isRing, int count)
    {
        new SceneReader("test", _ => null).Read(XElement.Parse($"""
            <Scene><Object><Canvas/><Object rect="centre 3320x736"><CardShelf m_chosenSize="1268 736" m_otherSize="1034 600" m_isRing="{(isRing ? "true" : "false")}"/></Object></Object></Scene>
            """));
        CardShelf shelf = Scenes.FindComponent<CardShelf>()!;
        for (int i = 0; i < count; i++)
        {
            shelf.Add("other_game").SceneObject.Name = $"{i}";
        }
        m_game.Frames(2);
        // Chosen without a glide, so that a test starts with card 0 exactly at 0.
        shelf.Choose(shelf.Cards[0], instant: true);
        return shelf;
    }
}
