namespace Kav.Minigames;

/// <summary>The picture that counts a round in: 3, 2, 1 and the game's word for go.</summary>
public sealed class CountIn : Component
{
    private int _number = -1;

    /// <summary>What the addresses begin with; they end in a number or in <c>go</c>.</summary>
    public string Pictures { get; set; } = "";

    /// <summary>Shows a number, or for 0 the word, and answers whether that is a change, for which the caller plays its sound.</summary>
    public bool Show(int number)
    {
        if (number == _number)
            return false;

        _number = number;
        Object.Get<Image>()!.Show(number > 0 ? $"{Pictures}{number}" : $"{Pictures}go");
        Object.SetActive(true);
        this.PlayHit();
        return true;
    }

    public void Hide()
    {
        _number = -1;
        Object.SetActive(false);
    }
}
