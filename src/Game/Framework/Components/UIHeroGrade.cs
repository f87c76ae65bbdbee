using Engine.Assets.Pictures;

namespace Kav.Framework.Components;

/// <summary>A hero's grade as a row of stars. Without pictures for both states, the stars not yet reached are hidden.</summary>
public sealed partial class UIHeroGrade : Component
{
    public Picture? OnSprite;
    public Picture? OffSprite;
    public List<Image> m_HeroGradeList = [];
    public List<SceneObject> m_HeroGradeAnimationList = [];

    public bool UseSprite => OnSprite is not null && OffSprite is not null;

    public void Init()
    {
        m_HeroGradeList.ForEach(star => CUIFunc.SetActiveByActiveSelf(star, true));
        m_HeroGradeAnimationList.ForEach(animation => CUIFunc.SetActiveByActiveSelf(animation, false));
    }
}
