namespace Quillon.Editing;

/// <summary>Rows and columns, in which flexible spaces share what is left.</summary>
public interface IGUILayout
{
    void BeginGroup(bool isHorizontal);

    void AddFlexibleSpace();

    void EndGroup();
}
