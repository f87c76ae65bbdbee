using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Looks;

namespace Kav.Battle.Scene;

// What the player is shown of each blow. None of it has a say in the fight, and none of it makes garbage.
public sealed partial class BattleManager
{
    private const float ImmuneTextEvery = 3;
    private const float Jitter = 0.25f;
    private const float NumberSize = 37;
    private const float CriticalSize = 58;
    private const float WordSize = 28;
    private const float BuffLabelAbove = 0.7f;

    private readonly List<FloatingText> _texts = [];
    private readonly Dictionary<int, (string Name, Picture? Icon)?> _buffLabels = [];
    private (string Miss, string Immune, string Critical) _words;

    public void PreloadResources()
    {
        var strings = Tables.ClientStringTable;
        _words = (strings.Get("INGAME_MISS"), strings.Get("INGAME_IMMUNE"), strings.Get("INGAME_CRITICAL"));
    }

    public void ShowDamage(CharacterEntity target, int number, bool isCritical)
    {
        var color = target.side == SideType.Ally ? BattlePalette.Suffered : isCritical ? BattlePalette.Critical : BattlePalette.Dealt;
        var text = PopText(target, "", color, isCritical ? CriticalSize : NumberSize);
        text.Number = number;

        // Only the heroes' luck is celebrated.
        if (isCritical && target.side != SideType.Ally)
            (text.Burst, text.Caption) = (true, _words.Critical);
    }

    public void ShowMiss(CharacterEntity target) => PopText(target, _words.Miss, BattlePalette.Shrugged, WordSize);

    public void ShowHealNumber(CharacterEntity target, int number) => PopText(target, "+", BattlePalette.Heal, NumberSize).Number = number;

    public void ShowImmuneUI(CharacterEntity target)
    {
        if (Time.Scaled < target.lastImmunePrintedTime + ImmuneTextEvery)
            return;

        target.lastImmunePrintedTime = Time.Scaled;
        PopText(target, _words.Immune, BattlePalette.Shrugged, WordSize);
    }

    public void ShowHitEffect(CharacterEntity target, bool isCritical) =>
        BattleEffects.Current.Play(isCritical ? "fx/hit_critical" : "fx/hit", PlaceOf(target, CharacterModel.HitBone));

    public void ShowHealEffect(CharacterEntity target) =>
        BattleEffects.Current.Play("fx/heal", target.Position)?.Follow(target.Object, Vector3.Zero, null);

    public void ShowBuffIndicator(CharacterEntity entity, int effectID)
    {
        if (BuffLabelOf(effectID) is not var (name, icon))
            return;

        var text = PopText(entity, name, BattlePalette.Buff, WordSize);
        text.Icon = icon;
        text.Object.Position += Vector3.UnitY * BuffLabelAbove;
    }

    protected override void OnLateUpdate()
    {
        for (var index = _texts.Count - 1; index >= 0; index--)
        {
            if (!_texts[index].Finished)
                continue;

            Spare<FloatingText>.Current.Return(_texts[index]);
            _texts.RemoveAt(index);
        }
    }

    private static Vector3 PlaceOf(CharacterEntity unit, string bone) => unit.ce.Bone(bone).Position;

    private FloatingText PopText(CharacterEntity over, string words, Color color, float size)
    {
        var text = Spare<FloatingText>.Current.Take();
        (text.Text, text.Color, text.FontSize) = (words, color, size);
        (text.Number, text.Caption, text.Icon, text.Burst) = (null, null, null, false);

        text.Object.Position = PlaceOf(over, CharacterModel.HeadBone) + new Vector3(Dice.Effects.InsideCircle() * Jitter, 0);
        text.Object.SetActive(true);
        _texts.Add(text);
        return text;
    }

    private (string Name, Picture? Icon)? BuffLabelOf(int effectID)
    {
        if (_buffLabels.TryGetValue(effectID, out var known))
            return known;

        if (Tables.SkillEffectBasicTable[effectID] is { } effect)
            return _buffLabels[effectID] = (effect.name, AssetStore.Current.TryLoad<Picture>($"buff/{effect.icon}"));

        Log.Warning($"[ShowBuffIndicator] effectID={effectID} not exists..");
        return _buffLabels[effectID] = null;
    }
}
