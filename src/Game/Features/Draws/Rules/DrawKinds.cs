using Kav.Features.Lobby;

namespace Kav.Features.Draws.Rules;

/// <summary>The tabs of the fabricator. Heroes have two, of which the one with a single price is in use.</summary>
public enum PreIdleIndex
{
    None,
    Persona,
    Equipment,
    Hero,
    HeroOnlyOnePrice,
}

/// <summary>What each of the five draws gives, and what it is paid in.</summary>
public static class DrawKinds
{
    extension(SelectedIndex draw)
    {
        /// <summary>The draw's number in requests, and its place in every list that has an entry for each draw.</summary>
        public int Slot => (int)draw - 1;

        public bool IsPersona => draw is SelectedIndex.Persona1 or SelectedIndex.Persona10;

        public bool IsGear => draw is SelectedIndex.Equipment1 or SelectedIndex.Equipment10;

        public bool IsTen => draw is SelectedIndex.Persona10 or SelectedIndex.Equipment10;

        public USER_RESOURCE_TYPE_12 Currency =>
            draw.IsPersona ? USER_RESOURCE_TYPE_12.SpecialPieces
            : draw.IsGear ? USER_RESOURCE_TYPE_12.EquipBoxes
            : USER_RESOURCE_TYPE_12.Stars;
    }
}
