namespace Corvane.Ui.Lists;

/// <summary>Where elements stand in a list that runs down.</summary>
public enum HorizontalAlignment { Left, Center, Right }
