namespace Quillon.Editing;

public interface IButtonReceiver
{
    /// <summary>Comes when the button of a field was pressed.</summary>
    void OnButtonClick(string fieldName);
}
