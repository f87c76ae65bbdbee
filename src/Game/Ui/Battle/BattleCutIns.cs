using Engine.Animation;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Sound;

namespace Kav.Ui.Battle;

/// <summary>A picture that plays along with one of the battle's set pieces, and goes when that is over.</summary>
public abstract class BattleCutIn : UiBase
{
    public bool IsPlaying => Object.ActiveSelf;

    protected void PlayFor(float seconds)
    {
        Object.SetActive(true);
        Object.GetOrAdd<Sequence>().Play(seconds);
    }

    [TemplateMember]
    protected void PutAway() => Object.SetActive(false);
}

/// <summary>Tells that the next wave has a boss.</summary>
public sealed class Battle_BossWarning : BattleCutIn
{
    public void PlayWarning()
    {
        Sounds.Play("boss.warning");
        PlayFor(BattleTimings.BossWarning);
    }
}

/// <summary>Names the boss while the camera circles it.</summary>
public sealed class Battle_BossSpawnCamera : BattleCutIn
{
    private Label txt_BossName = null!;

    public void PlaySpawnCamera(string name)
    {
        txt_BossName.Text = name;
        Sounds.Play("boss.enter");
        SoundManager.Instance.PlayMusic(MusicState.Full);
        PlayFor(BattleTimings.BossEntrance);
    }
}

/// <summary>Names a persona and its skill as it appears, beside the hero who has called it.</summary>
public sealed class Battle_PersonaSkillCamera : BattleCutIn
{
    private const float LightShare = 0.5f;

    private Label txt_PersonaName = null!;
    private Label txt_PersonaSkillName = null!;
    private Image tex_Hero = null!;
    private Image sp_Light = null!;

    /// <param name="seconds">How long it stays at least; by itself it takes as long as its template says.</param>
    public void Play(CharacterEntity? hero, string model, float seconds = 0)
    {
        (txt_PersonaName.Text, txt_PersonaSkillName.Text) = (model, $"{model}'s Skill(Tool)");
        tex_Hero.Object.SetActive(hero != null);

        if (hero != null)
        {
            var persona = hero.personaDataContainer!.baseData;
            (txt_PersonaName.Text, txt_PersonaSkillName.Text) = (persona.name, hero.activeSkillArr[0].Row.name);
            tex_Hero.Show($"bust/{hero.Row.icon}");
            sp_Light.Color = Theme.Current.Color(persona.element.Word()).WithAlpha(LightShare);
        }

        PlayFor(Math.Max(seconds, Object.GetOrAdd<Sequence>().Length));
    }
}
