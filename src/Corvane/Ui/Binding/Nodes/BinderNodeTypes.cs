namespace Corvane.Ui.Binding;

/// <summary>The nodes that are one class under many names in scene files.</summary>
internal static class BinderNodeTypes
{
    private static readonly (Type Node, (string Name, Type Value)[] Kinds)[] s_generic =
    [
        (typeof(Conditional<>),
        [
            ("ConditionalAnimation", typeof(AnimationClip)), ("ConditionalAudio", typeof(AudioClip)), ("ConditionalBool", typeof(bool)), ("ConditionalColour", typeof(Colour)),
            ("ConditionalDateTime", typeof(DateTime)), ("ConditionalEnum", typeof(Enum)), ("ConditionalFloat", typeof(float)), ("ConditionalInt", typeof(int)),
            ("ConditionalLong", typeof(long)), ("ConditionalMaterial", typeof(Material)), ("ConditionalSprite", typeof(Sprite)), ("ConditionalString", typeof(string)),
            ("ConditionalTimeSpan", typeof(TimeSpan)), ("ConditionalTextGradient", typeof(Gradient)), ("ConditionalVector2", typeof(Vector2)), ("ConditionalVector3", typeof(Vector3)),
        ]),
        (typeof(NumberConditional<>), [("NumberConditionalColour", typeof(Colour))]),
        (typeof(Constant<>),
        [
            ("ConstantAnimation", typeof(AnimationClip)), ("ConstantBool", typeof(bool)), ("ConstantColour", typeof(Colour)), ("ConstantFloat", typeof(float)),
            ("ConstantInt", typeof(int)), ("ConstantLong", typeof(long)), ("ConstantMaterial", typeof(Material)), ("ConstantNull", typeof(object)), ("ConstantSprite", typeof(Sprite)),
            ("ConstantString", typeof(string)), ("ConstantTextGradient", typeof(Gradient)), ("ConstantVector2", typeof(Vector2)), ("ConstantVector3", typeof(Vector3)),
        ]),
        (typeof(LogicalSwitch<>),
        [
            ("LogicalSwitchColour", typeof(Colour)), ("LogicalSwitchInt", typeof(int)), ("LogicalSwitchMaterial", typeof(Material)), ("LogicalSwitchSprite", typeof(Sprite)),
            ("LogicalSwitchTextGradient", typeof(Gradient)),
        ]),
        (typeof(Blend<>), [("BlendFloat", typeof(float)), ("BlendInt", typeof(int))]),
    ];

    /// <summary>Makes them known to scene files.</summary>
    public static void Register()
    {
        foreach ((Type node, (string Name, Type Value)[] kinds) in s_generic)
        {
            Array.ForEach(kinds, kind => ComponentTypes.Register(kind.Name, node.MakeGenericType(kind.Value)));
        }
        foreach ((string name, Delegate function) in NodeFunctions.All)
        {
            Type[] types = [.. function.Method.GetParameters().Select(parameter => parameter.ParameterType), function.Method.ReturnType];
            ComponentTypes.Register(name, (types.Length == 2 ? typeof(OneInputNode<,>) : typeof(TwoInputNode<,,>)).MakeGenericType(types));
        }
        ComponentTypes.Register("StringFormatter_6Args", typeof(StringFormatter));
        ComponentTypes.Register("LogicalToggle3", typeof(LogicalToggle));
        ComponentTypes.Register("LogicalAnyOf3", typeof(LogicalAnyOf));
    }
}
