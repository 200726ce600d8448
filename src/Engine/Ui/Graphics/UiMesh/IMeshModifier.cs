namespace Engine;

/// <summary>Changes the mesh of the graphics on its object, in the order of the components.</summary>
public interface IMeshModifier
{
    void ModifyMesh(UiMesh mesh);
}
