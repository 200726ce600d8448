/*
 * Opens the menu pages and then the dialogs that have a scene, and prints for each how long it
 * took to be seen and what it costs at rest. Measure steps the stage until the page is current and
 * not hidden, lets it settle, takes samples, and closes it again, so that the next page also
 * starts from home.
 */
using System.Diagnostics;
using Corvane.App;
using Corvane.Ui.Framework;
using Engine;
using Tarvo.Enums;

namespace Pictures;

/// <summary>Tells how long pages take to open from home, and what they cost once they rest.</summary>
internal sealed class PageSpeed(Stage stage)
{
    private const int Samples = 30;

    public void MeasureAll()
    {
        Console.WriteLine("page                         seen after   longest frame   of it drawing   bytes a frame   drawn anew");
        foreach (MenuPageIdentifier page in Enum.GetValues<MenuPageIdentifier>().Where(page => GuiPageLoader.HasScene((int)page)))
        {
            Measure(MenuSystem.Instance, (int)page, page.ToString(), () => MenuSystem.Instance.MoveToPage(page, Examples.For(page.ToString())));
        }
        foreach (DialogPageIdentifier page in Enum.GetValues<DialogPageIdentifier>().Where(page => GuiPageLoader.HasScene((int)page)))
        {
            Measure(DialogSystem.Instance, (int)page, page.ToString(), () => DialogSystem.Instance.ShowPage(page, Examples.For(page.ToString())));
        }
    }

    private void Measure<T>(PageStackSystem<T> pages, int identifier, string name, Action open) where T : GuiPage
    {
        (double seconds, double longest, double drawing) = (0, 0, 0);
        open();
        while (pages.CurrentPageID != identifier || pages.CurrentPage is not { IsHidden: false })
        {
            long start = Stopwatch.GetTimestamp();
            stage.Step();
            double taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
            // A quick frame still counts as a whole Stage.Frame, as it would on a display, and a
            // slower one counts for as long as it took.
            seconds += Math.Max(Stage.Frame, taken);
            if (taken > longest)
            {
                (longest, drawing) = (taken, (stage.Game.DrawTimes.Wait + stage.Game.DrawTimes.World + stage.Game.DrawTimes.Interface).TotalSeconds);
            }
        }
        // Lets what the opening set going die down, so that the samples show the page at rest.
        Run(180);
        (long bytes, int changes) = (long.MaxValue, 0);
        // Each sample is a pair of steps: the undrawn one is measured, and the drawn one after it
        // is not.
        for (int i = 0; i < Samples; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            stage.Game.IsDrawing = false;
            stage.Step();
            // The lowest of the samples is kept, so a single frame that happens to allocate more
            // does not raise the figure.
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - before);
            changes += Canvas.HaveChanged ? 1 : 0;
            stage.Game.IsDrawing = true;
            stage.Step();
        }
        Console.WriteLine($"{name,-28}{seconds * 1000,8:F0} ms{longest * 1000,13:F0} ms{drawing * 1000,13:F0} ms{bytes,16}{(double)changes / Samples,13:P0}");
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
        MenuSystem.Instance.CloseAllPagesExcept((int)MenuPageIdentifier.home_page);
        // Gives the closing 60 frames before the next page is opened.
        Run(60);
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            stage.Step();
        }
    }
}
