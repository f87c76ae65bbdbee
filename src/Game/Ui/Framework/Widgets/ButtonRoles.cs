namespace Kav.Ui.Framework;

/// <summary>Buttons whose role code decides.</summary>
public static class ButtonRoles
{
    /// <summary>Gives a button its role and picture. In templates the styles gold and danger do both.</summary>
    /// <param name="usual">The picture for a button that has no special role.</param>
    public static void SetRole(this Button button, ControlRole role, string usual)
    {
        button.Role = role;

        button.Object.Get<Image>()!.Show(role switch
        {
            ControlRole.Main => "btn/gold",
            ControlRole.Loss => "btn/danger",
            _ => usual,
        });
    }

    /// <summary>
    /// The clicks on a cell of a list. Elsewhere the same cell is a mere picture, and so it is in its template until somebody asks for them.
    /// </summary>
    public static Observable<Unit> Waken(this Button cell)
    {
        (cell.Interactable, cell.ShadesStates) = (true, true);
        return cell.Clicked;
    }
}
