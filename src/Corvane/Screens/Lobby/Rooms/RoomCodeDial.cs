using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Lets a gamepad write the code of a room: up and down turn the last letter, right or the button that chooses begins the next one, and left takes it back.</summary>
public sealed class RoomCodeDial : Component, IMoveHandler, ISubmitHandler
{
    /// <summary>Codes have no vowels.</summary>
    private const string Letters = "bcdfghjklmnpqrstvwxz";

    private readonly TextInput m_input = null!;
    private readonly EngineEvent<string> m_onTurned = new();

    public void OnMove(AxisEventData eventData)
    {
        if (!m_input.IsEditing || ControlMapping.LastInputType != InputType.DefaultController)
        {
            return;
        }
        string code = m_input.Value.ToLowerInvariant();
        string changed = eventData.MoveDirection switch
        {
            MoveDirection.Up when code.Length > 0 => code[..^1] + Turn(code[^1], 1),
            MoveDirection.Down when code.Length > 0 => code[..^1] + Turn(code[^1], -1),
            MoveDirection.Left when code.Length > 0 => code[..^1],
            MoveDirection.Left => code,
            _ when code.Length == 0 || (eventData.MoveDirection == MoveDirection.Right && code.Length < RoomCode.Length) => code + Letters[0],
            _ => code,
        };
        if (changed != code)
        {
            Write(changed);
        }
    }

    /// <summary>Comes when the field itself has begun or ended writing; a code with letters missing is not ended.</summary>
    public void OnSubmit(BaseEventData eventData)
    {
        if (!m_input.IsEditing && m_input.Value.Length < RoomCode.Length)
        {
            m_input.Activate();
            Write(m_input.Value + Letters[0]);
        }
    }

    private void Write(string code)
    {
        m_input.Value = code;
        m_onTurned.Invoke(code);
    }

    private static char Turn(char letter, int step) => Letters[(Letters.IndexOf(letter, StringComparison.Ordinal) + step + Letters.Length) % Letters.Length];
}
