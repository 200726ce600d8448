/*
 * Moves a user that has a scene behaviour on every update, scaling both rates by DeltaTime so that
 * speed does not hang on the frame rate.
 */
namespace Quillon.Graphs;

/// <summary>Moves and turns the user in the scene, as it sees itself, by so much a second.</summary>
public sealed class FSMStateMoveSceneObject(FiniteStateMachine fsm, DynamicIdentifier stateId, FSMStateMoveSceneObject.JSONCtorArgs args) : FSMState(fsm, stateId)
{
    public static new FSMStateMoveSceneObject ConstructInstance(FiniteStateMachine fsm, DynamicIdentifier stateId, string jsonCtorArgs) => new(fsm, stateId, PlainJson.Read<JSONCtorArgs>(jsonCtorArgs));

    public override string SerialiseRuntimeToJSON() => PlainJson.Write(args);

    protected override void DoUpdate(IGraphUser user, GraphUpdateContext context)
    {
        // The user must offer IGraphUserBehaviour; one that does not makes this line throw.
        Transform moved = user.GetAs<IGraphUserBehaviour>()!.Behaviour.Transform;
        // The step is turned by the rotation from before this update's turn. A Translation of 2
        // along one axis and a DeltaTime of 0.5 give a step of 1.
        moved.LocalPosition += Vector3.Transform(args.Translation * context.DeltaTime, moved.LocalRotation);
        moved.Rotate(args.Rotation * context.DeltaTime);
    }

    public sealed class JSONCtorArgs
    {
        public Vector3 Translation;
        public Vector3 Rotation;
    }
}
