/*
 * Holds two portraits by weak references alone, unloads what is unused and checks which of them
 * something else still keeps.
 */
using System.Runtime.CompilerServices;
using Corvane.App;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

public sealed class PortraitTests
{
    [Fact]
    public void A_rivals_kart_is_let_go_once_nobody_shows_it_but_not_the_players_own()
    {
        using var game = new GameWindow(64, 36, offscreen: true) { IsDrawing = false };
        Game.Load(menus: false);
        WeakReference rival = Take(static () => KartPortraits.GetFromRight(Characters.Kestra)), own = Take(static () => KartPortraits.GetFromLeft(Characters.Kestra));
        Engine.Resources.UnloadUnused();
        Assert.Equal((false, true), (rival.IsAlive, own.IsAlive));
    }

    /// <summary>
    /// The picture is referenced only from this method's own frame, which is gone on return.
    /// Inlined, it could linger in the test and stay alive.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Take(Func<Sprite?> picture) => new(picture()!);
}
