using Corvane.Input.Bindings;
using Corvane.Input.Mapping;
using Corvane.Input.Modifiers;
using Tarvo.Enums;

namespace Corvane.Input.Processors;

/// <summary>Makes directions out of several game inputs, such as four keys or the two axes of a stick.</summary>
public sealed class InputVectorised
{
    private readonly Dictionary<GameInput, Combined> m_vectorComponentLookup = [];

    /// <summary>Comes each frame in which the direction is not zero, and once when it has become zero.</summary>
    public event Action<GameInput, Vector3>? VectorisedGameInputHandlers;

    public void Initialise(List<GameInputBinding> bindings)
    {
        foreach (GameInputBinding set in bindings)
        {
            foreach (BindingData data in set.BindingData)
            {
                foreach (VectorisedBinding binding in data.VectorisedBindings)
                {
                    if (!m_vectorComponentLookup.TryGetValue(data.GameInput, out Combined? combined))
                    {
                        m_vectorComponentLookup[data.GameInput] = combined = new Combined(data.GameInput, binding);
                    }
                    combined.Subscribe(binding, set.JoystickIndex);
                }
            }
        }
    }

    public void Shutdown()
    {
        foreach (Combined combined in m_vectorComponentLookup.Values)
        {
            combined.Unsubscribe();
        }
        m_vectorComponentLookup.Clear();
    }

    public void Update()
    {
        foreach (Combined combined in m_vectorComponentLookup.Values)
        {
            if (combined.Update())
            {
                VectorisedGameInputHandlers?.Invoke(combined.GameInput, combined.Vector);
            }
        }
    }

    /// <summary>One combined input and the latest values of its components.</summary>
    private sealed class Combined(GameInput gameInput, VectorisedBinding binding)
    {
        private readonly List<(GameInput Component, Action<float> Callback, int JoystickIndex)> m_subscriptions = [];
        private Vector3 m_vector;
        private Vector3 m_previousVector;

        public GameInput GameInput { get; } = gameInput;

        public Vector3 Vector => m_vector;

        public void Subscribe(VectorisedBinding components, int joystickIndex)
        {
            Subscribe(components.XComponents, 0, joystickIndex);
            Subscribe(components.YComponents, 1, joystickIndex);
            Subscribe(components.ZComponents, 2, joystickIndex);
        }

        public void Unsubscribe()
        {
            foreach ((GameInput component, Action<float> callback, int joystickIndex) in m_subscriptions)
            {
                ControlMapping.Unsubscribe(component, callback, joystickIndex);
            }
        }

        /// <summary>Applies the modifiers; true when there is something to tell.</summary>
        public bool Update()
        {
            bool any = m_vector.LengthSquared() > 0, anyBefore = m_previousVector != default;
            if (any)
            {
                foreach (InputModifier modifier in binding.Modifiers)
                {
                    m_vector = modifier.ModifierType == InputModifier.InputModifierType.Vector3 ? modifier.Modify(m_vector, Time.Delta) : m_vector;
                }
            }
            m_previousVector = m_vector;
            return any || anyBefore;
        }

        private void Subscribe(List<GameInput> components, int axis, int joystickIndex)
        {
            foreach (GameInput component in components)
            {
                Add(component, value => m_vector[axis] = ApplyFloatModifiers(value), InputTrigger.Held, joystickIndex);
                Add(component, value => m_vector[axis] = value, InputTrigger.Up, joystickIndex);
            }
        }

        private void Add(GameInput component, Action<float> callback, InputTrigger trigger, int joystickIndex)
        {
            ControlMapping.Subscribe(component, callback, trigger, joystickIndex);
            m_subscriptions.Add((component, callback, joystickIndex));
        }

        private float ApplyFloatModifiers(float value)
        {
            foreach (InputModifier modifier in binding.Modifiers)
            {
                value = modifier.ModifierType == InputModifier.InputModifierType.Float ? modifier.Modify(value, Time.Delta, GameInput) : value;
            }
            return value;
        }
    }
}
