using Engine.Assets.Pictures;
using Kav.Battle.Units;

namespace Kav.Ui.Framework;

// A picture is a place on a shared page, so these are done when they return: a recycled cell never gets the picture of an earlier row.
public static partial class UiUtil
{
    public static Task<Picture?> LoadItemThumbnailAsync(string? resourceName) => Task.FromResult(LoadItemThumbnail(resourceName));

    public static Task<Picture?> LoadSkillThumbnailAsync(string? resourceName) => Task.FromResult(LoadSkillThumbnail(resourceName));

    public static Task<Picture?> LoadCharacterThumbnailAsync(EntityType entityType, int size, string? resourceName) =>
        Task.FromResult(LoadCharacterThumbnail(entityType, size, resourceName));

    public static Task<Picture?> LoadHeroWeaponThumbnailAsync(HERO_WEAPON_TYPE_12 weapon) =>
        Task.FromResult(LoadHeroWeaponThumbnail(weapon));
}
