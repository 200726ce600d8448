using Corvane.Localisation;

namespace Corvane.Ui.Binding;

/// <summary>A text of the string table, for nodes to choose or fill.</summary>
public sealed class LocalisedString : OutputNode<string>
{
    private readonly string m_identifier = "";

    protected override void OnEnable()
    {
        StringTable.StringsTableHandlers += RefreshIfActive;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        StringTable.StringsTableHandlers -= RefreshIfActive;
        base.OnDisable();
    }

    protected override string Calculate() => StringTable.GetString(m_identifier);
}
