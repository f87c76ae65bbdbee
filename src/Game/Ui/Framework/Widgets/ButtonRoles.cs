namespace Kav.Ui.Framework;

/// <summary>The pictures of buttons whose role code decides. In templates the styles gold and danger give both.</summary>
public static class ButtonRoles
{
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
}
