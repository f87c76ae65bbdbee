using Kav.Battle.Units;

namespace Kav.Features.Campaign;

/// <summary>The pin that marks the player's place on a map with their profile picture.</summary>
public sealed class CaptainPin : Component
{
    private Image tex_Face = null!;

    protected override void OnCreated() => CUserInfo.Instance.PhotourlAsOnChangeObservable
        .Subscribe(photo => tex_Face.Picture = UiUtil.LoadCharacterThumbnail(EntityType.Hero, UiUtil.ThumbnailSize, photo)).AddTo(this);
}
