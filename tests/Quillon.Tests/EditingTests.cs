/*
 * Checks the attributes and helpers behind editor drawing: conditions on fields, clamped vectors,
 * types kept by name and colours that last for a scope.
 */
using System.Numerics;
using Quillon.Editing;

namespace Quillon.Tests;

public sealed class EditingTests
{
    [Fact]
    public void Conditions_pair_fields_with_values()
    {
        var any = new ShowIfAttribute(ComparisonType.Any, [1, 2, 3], ["a", "b"]);
        // Any pairs each field with each value, 2 × 3 = 6 conditions.
        Assert.Equal(["a1", "a2", "a3", "b1", "b2", "b3"], any.ConditionalFields.Select(field => $"{field.FieldName}{field.ComparisonValue}"));
        var all = new DisableIfAttribute(ComparisonType.All, [1, 2], ["a", "b", "c"]);
        // All pairs them by position, so "c" finds no value and its condition stays empty.
        Assert.Equal(["a1", "b2", ""], all.ConditionalFields.Select(field => $"{field.FieldName}{field.ComparisonValue}"));
        // When its condition is met, DisableIf still shows the field but doesn't enable it.
        Assert.Equal((true, false), (all.ShouldShow(true), all.ShouldEnable(true)));
        // NaN is raised to the minimum as well as -1.
        Assert.Equal(new Vector3(0, 2, 0), new Vector3MinAttribute(0).ClampValue(new Vector3(-1, 2, float.NaN)));
    }

    [Fact]
    public void Classes_are_named_and_found()
    {
        var type = new InspectableType(typeof(RoutineUtils));
        Assert.Equal("Quillon.RoutineUtils, Quillon", InspectableType.GetAssemblyName(type.Type));
        ((IAfterLoad)type).OnAfterLoad();
        Assert.Equal("Quillon.RoutineUtils", type.ToString());
        // The saved name is overwritten by reflection to stand for a class that no longer exists.
        // Loading must then end in no type, not in an exception.
        typeof(InspectableType).GetField("m_serializedType", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(type, "Quillon.Gone, Quillon");
        ((IAfterLoad)type).OnAfterLoad();
        Assert.Equal("(None)", type.ToString());
        var wanted = new ImplementsTypeAttribute(typeof(Component));
        // A type satisfies the constraint by deriving from Component; Component itself doesn't.
        Assert.Equal((true, false, false), (wanted.IsConstraintSatisfied(typeof(RoutineUtils)), wanted.IsConstraintSatisfied(typeof(Component)), wanted.IsConstraintSatisfied(null)));
    }

    [Fact]
    public void Colours_come_back_at_the_end_of_their_scope()
    {
        using (new GUIColourScope(Colour.Black))
        {
            Assert.Equal((Colour.Black, Colour.White), (GUI.Colour, GUI.ContentColour));
            // With false the scope changes nothing, so black stays, and leaving it must not
            // disturb the outer scope.
            using (new GUIColourScope(false, Colour.Clear))
            {
                Assert.Equal(Colour.Black, GUI.Colour);
            }
        }
        Assert.Equal(Colour.White, GUI.Colour);
    }
}
