using System.Globalization;
using System.Text;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Ai;

/// <summary>What can be seen of a computer driver's decisions: its icon, the camera that it asks for, and its diary.</summary>
public sealed partial class ControllerAI
{
    /// <summary>No icon; a driver that leaves what it did goes back to it.</summary>
    private const int Nothing = -1;

    private static readonly Vector3 Nowhere = new(float.MinValue);

    /// <summary>Seconds in which a driver does not say the same again: it would keep the news of hits waiting.</summary>
    private readonly float m_secondsBetweenRepetitions = 10;
    private (Strings Message, double Until) m_said;
    private StreamWriter? m_textAppend;
    private ViewTarget? m_targetIndicator;

    /// <summary>Whether drivers of the next races show their decisions, and keep a diary of them as files beside the game's saves.</summary>
    public static bool ShowDebug { get; set; }

    /// <summary>Where in its tree the driver is, and how fast compared with its handling, for watching it.</summary>
    public string BehaviourName => m_aiMemory.GetOutputField<Behaviour_Base>(AIMemoryTypes.CurrentBehaviour) is { } node
        ? (string.IsNullOrEmpty(node.Branch) ? "" : $"Branch: {node.Branch}\n") + $"Node: {node.NodeName}\nSpeed {1 + Rubberbanding:P0}" : "none";

    private void ShowBehaviour()
    {
        ShowTarget(m_aiMemory.GetPersistentField(AIMemoryTypes.CurrentTarget, Nowhere));
        if (m_aiMemory.GetPersistentField(AIMemoryTypes.BehaviourIcon, Nothing) is var icon and not Nothing)
        {
            m_aiMemory.ClearPersistentMemory(AIMemoryTypes.BehaviourIcon);
            Character.SetNewBehaviour((AIBehaviourIconTypes)icon);
        }
        SendAIFeedbackMessage((Strings)m_aiMemory.GetPersistentField(AIMemoryTypes.FeedbackMessage, 0));
        if (m_aiMemory.GetPersistentField(AIMemoryTypes.CameraState, 0) is var camera and not 0)
        {
            m_aiMemory.ClearPersistentMemory(AIMemoryTypes.CameraState);
            SetCamera((CameraStates)camera, m_aiMemory.GetPersistentField(AIMemoryTypes.FocusCameraOnAI, false));
        }
        if (m_aiMemory.GetPersistentField<StringBuilder>(AIMemoryTypes.LoggingInfo) is { Length: > 0 } diary)
        {
            m_textAppend?.Write($"{diary}\n\n");
            diary.Clear();
        }
    }

    /// <summary>The player sees what the driver is after.</summary>
    private void ShowTarget(Vector3 target) => m_targetIndicator.OrNull()?.SetTargetPosition(target == Nowhere ? null : target);

    private void SendAIFeedbackMessage(Strings message)
    {
        if (message != 0)
        {
            m_aiMemory.ClearPersistentMemory(AIMemoryTypes.FeedbackMessage);
            if (message != m_said.Message || Time.Now >= m_said.Until)
            {
                m_said = (message, Time.Now + m_secondsBetweenRepetitions);
                Character.SendFeedbackMessage(message);
            }
        }
    }

    private void SetCamera(CameraStates state, bool focusOnDriver)
    {
        Character? watched = focusOnDriver ? Character : RaceScene.Player;
        if (CameraStateMachine.Instance is { } cameras && watched != null)
        {
            cameras.SetState(state);
            cameras.SetTarget(watched.Transform);
        }
    }

    private void SetUpLogFile(string characterName)
    {
        if (!ShowDebug)
        {
            return;
        }
        Instantiate(Engine.Resources.Load<SceneObject>("driver_debug")!, Character.Transform);
        m_aiMemory.SetPersistentField(AIMemoryTypes.LoggingEnabled, true);
        string name = Path.Combine(Paths.Writable, characterName + DateTime.Now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture)), file = name + ".txt";
        for (int i = 1; File.Exists(file); i++)
        {
            file = $"{name}({i}).txt";
        }
        m_textAppend = File.CreateText(file);
    }

    private void CloseLogFile() => m_textAppend?.Dispose();
}
