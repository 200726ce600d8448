/*
 * Folds the values that the layers hold for an id into one result. Resolve hands them to Combine
 * one by one with a running ResultCarrier, and stops at EarlyExit. Base and Latest take the first
 * value they are given, since Resolve walks from the oldest layer for Base and from the newest
 * otherwise. The other operations come from s_operations, a static table that all stores share;
 * the static constructor fills it for bool, int, long, float and Vector3, and a further type must
 * be registered before its values are combined.
 */
namespace Quillon;

/// <summary>How values of a type are combined, the newest first.</summary>
public partial class StackableData
{
    /// <summary>
    /// A Vector3 product with a squared length below this ends the multiplication.
    /// </summary>
    private const float NoLengthSquared = 9.99999944e-11f;

    /// <summary>
    /// The delegates differ in type, so they are kept as Delegate and Combine casts them back by
    /// the type in the key.
    /// </summary>
    private static readonly Dictionary<(Type, RetrievalOperation), Delegate> s_operations = [];

    static StackableData()
    {
        // For LogicalAnd the first false settles the result, and older layers are not read.
        // LogicalOr has no such test and goes through all layers, though a true stays true.
        RegisterTypeOperations<bool>(
            logicalAnd: static (bool value, ref ResultCarrier<bool> result) => Set(ref result, value && (!result.HasValue || result.Value), isLast: static value => !value),
            logicalOr: static (bool value, ref ResultCarrier<bool> result) => Set(ref result, value || (result.HasValue && result.Value)));
        RegisterNumber<int>();
        RegisterNumber<long>();
        RegisterNumber<float>();
        RegisterTypeOperations<Vector3>(
            multiply: static (Vector3 value, ref ResultCarrier<Vector3> result) =>
                Set(ref result, result.HasValue ? result.Value * value : value, isLast: static value => value.LengthSquared() < NoLengthSquared),
            addition: static (Vector3 value, ref ResultCarrier<Vector3> result) => Set(ref result, result.HasValue ? result.Value + value : value));
    }

    /// <summary>Takes the value of one more layer into the result.</summary>
    public delegate OperationAction Operation<T>(T value, ref ResultCarrier<T> result);

    /// <summary>Teaches all stores how to combine values of a type; what is left out stays as it was.</summary>
    public static void RegisterTypeOperations<T>(Operation<T>? logicalAnd = null, Operation<T>? logicalOr = null, Operation<T>? multiply = null, Operation<T>? addition = null)
    {
        Register(RetrievalOperation.LogicalAnd, logicalAnd);
        Register(RetrievalOperation.LogicalOr, logicalOr);
        Register(RetrievalOperation.Multiply, multiply);
        Register(RetrievalOperation.Addition, addition);
    }

    private static void Register<T>(RetrievalOperation retrievalOperation, Operation<T>? operation)
    {
        if (operation is not null)
        {
            // Replaces an earlier entry for all stores, but a result already cached stays until
            // its id is marked dirty.
            s_operations[(typeof(T), retrievalOperation)] = operation;
        }
    }

    /// <summary>
    /// The first value is taken as it is, because a product begun from the default 0 would stay 0.
    /// Layers 2, 0, 5 stop at 2 * 0 = 0 without reading 5.
    /// </summary>
    private static void RegisterNumber<T>() where T : INumber<T> => RegisterTypeOperations<T>(
        multiply: static (T value, ref ResultCarrier<T> result) => Set(ref result, result.HasValue ? result.Value! * value : value, isLast: T.IsZero),
        addition: static (T value, ref ResultCarrier<T> result) => Set(ref result, result.HasValue ? result.Value! + value : value));

    private static OperationAction Set<T>(ref ResultCarrier<T> result, T value, Func<T, bool>? isLast = null)
    {
        result.SetValue(value);
        // The test sees the combined value, already stored, so an early exit still carries it.
        return isLast?.Invoke(value) == true ? OperationAction.EarlyExit : OperationAction.Continue;
    }

    private static OperationAction Combine<T>(RetrievalOperation retrievalOperation, T value, ref ResultCarrier<T> result)
    {
        switch (retrievalOperation)
        {
            case RetrievalOperation.Base or RetrievalOperation.Latest:
                result.SetValue(value);
                return OperationAction.EarlyExit;
            case RetrievalOperation.LogicalAnd or RetrievalOperation.LogicalOr or RetrievalOperation.Multiply or RetrievalOperation.Addition:
                // A missing entry throws even for a single layer; an id without any value does not
                // get here.
                return s_operations.GetValueOrDefault((typeof(T), retrievalOperation)) is Operation<T> operation ? operation(value, ref result)
                    : throw new NotImplementedException($"No {NameOf(retrievalOperation)} operation available for type: {typeof(T).FullName}");
            default:
                throw new ArgumentOutOfRangeException(nameof(retrievalOperation), retrievalOperation, "Retrieval operation not supported");
        }
    }

    private static string NameOf(RetrievalOperation retrievalOperation) =>
        retrievalOperation switch { RetrievalOperation.Multiply => "multiplication", RetrievalOperation.Addition => "addition", _ => retrievalOperation.ToString() };
}
