using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Says that the servers take long to answer.</summary>
public sealed class SlowConnectionOverlay : GuiPageContent;
