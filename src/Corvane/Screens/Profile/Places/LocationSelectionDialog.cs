using Corvane.Data.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>Lets the player say where in the world they are: the whole of it first, then its parts, each by name.</summary>
public sealed class LocationSelectionDialog : GuiPageContent<LocationSelectionDialogParameters>
{
    private readonly Transform m_list = null!;
    private readonly string m_rowTemplate = "location_row";
    private readonly List<ViewLocation> m_rows = [];

    protected override void OnShow(LocationSelectionDialogParameters parameters)
    {
        LocationDefinition[] places =
        [
            .. LocationDefinition.GetAll().OrderBy(place => LocationTypeDefinition.Get(place.LocationType)?.Index ?? int.MaxValue).ThenBy(place => place.Name, StringComparer.CurrentCulture),
        ];
        while (m_rows.Count < places.Length)
        {
            m_rows.Add(Instantiate(Engine.Resources.Load<SceneObject>(m_rowTemplate)!, m_list).GetComponent<ViewLocation>()!);
        }
        for (int i = 0; i < places.Length; i++)
        {
            m_rows[i].Refresh(new ViewLocationParameters(places[i], Choose));
        }

        void Choose(Location place)
        {
            ParentPage.Close();
            parameters.Callback(place);
        }
    }
}
