using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Units;
using Kav.Battle.Units.Looks;
using Kav.Sound;

namespace Kav.Battle.Scene;

// What the player is shown of each blow. None of it has a say in the fight, and none of it makes garbage.
public sealed partial class BattleManager
{
    private const float ImmuneTextEvery = 3;
    private const float NumberSize = 37;
    private const float CriticalSize = 58;
    private const float WordSize = 28;
    private const float HeaviestBlow = 1.6f;

    /// <summary>The greatest height at which a text starts. Above a giant's head it would leave the picture.</summary>
    private const float HighestText = 2.8f;

    private const float TextSeconds = 0.8f;

    /// <summary>How far a text climbs, in metres. One that rose farther would drift over whoever stands behind.</summary>
    private const float TextRise = 0.45f;
    private const float AboveBar = 0.4f;

    private readonly Dictionary<int, (string Name, Picture? Icon)?> _buffLabels = [];
    private readonly Dictionary<int, long> _buffNamedAt = [];
    private (string Miss, string Immune, string Critical) _words;

    public void PreloadResources()
    {
        _words = (Words.Of("INGAME_MISS"), Words.Of("INGAME_IMMUNE"), Words.Of("INGAME_CRITICAL"));
    }

    public void ShowDamage(CharacterEntity target, int number, bool isCritical)
    {
        var color = target.side == SideType.Ally ? BattlePalette.Suffered : isCritical ? BattlePalette.Critical : BattlePalette.Dealt;
        var weight = float.Lerp(1, HeaviestBlow, Vectors.InverseLerp(0.25f, 1, (float)number / target.MaxHP));
        var text = PopText(target, "", color, Math.Max(NumberSize * weight, isCritical ? CriticalSize : 0));
        text.Number = number;

        // Only the heroes' luck is celebrated.
        if (isCritical && target.side != SideType.Ally)
        {
            (text.Burst, text.Caption) = (true, _words.Critical);
            Sounds.PlayAt("hit.critical", target.Position);
        }
    }

    /// <summary>Burning and mending come every second and show on the body anyway, so they only murmur. A loss is negative.</summary>
    public void ShowTick(CharacterEntity target, int change)
    {
        var color = change > 0 ? BattlePalette.Heal : target.side == SideType.Ally ? BattlePalette.Suffered : BattlePalette.Buff;
        PopText(target, change > 0 ? "+" : "", color, WordSize).Number = Math.Abs(change);
    }

    public void ShowMiss(CharacterEntity target)
    {
        PopText(target, _words.Miss, BattlePalette.Shrugged, WordSize);
        Sounds.PlayAt("hit.miss", target.Position);
    }

    public void ShowHealNumber(CharacterEntity target, int number) => PopText(target, "+", BattlePalette.Heal, NumberSize).Number = number;

    public void ShowImmuneUI(CharacterEntity target)
    {
        if (Time.Scaled < target.lastImmunePrintedTime + ImmuneTextEvery)
            return;

        target.lastImmunePrintedTime = Time.Scaled;
        PopText(target, _words.Immune, BattlePalette.Shrugged, WordSize);
        Sounds.PlayAt("hit.block", target.Position);
    }

    public void ShowHitEffect(CharacterEntity target, bool isCritical) =>
        BattleEffects.Current.Play(isCritical ? "fx/hit_critical" : "fx/hit", PlaceOf(target, CharacterModel.HitBone));

    public void ShowHealEffect(CharacterEntity target) =>
        BattleEffects.Current.Play("fx/heal", target.Position)?.Follow(target.Object, Vector3.Zero, null);

    public void ShowBuffIndicator(CharacterEntity entity, int effectID)
    {
        if (BuffLabelOf(effectID) is not var (name, icon))
            return;

        // What a whole squad gets at once is named once; the others show only its sign.
        var isNamedAlready = icon is not null && _buffNamedAt.GetValueOrDefault(effectID, -1) == Time.Step;
        _buffNamedAt[effectID] = Time.Step;
        PopText(entity, isNamedAlready ? "" : name, BattlePalette.Buff, WordSize).Icon = icon;
    }

    /// <summary>Takes all texts away for a cut to another view, in which they would hang in the air over nobody.</summary>
    internal static void ClearTexts() => TakeBackTexts(all: true);

    protected override void OnLateUpdate() => TakeBackTexts(all: false);

    private static void TakeBackTexts(bool all) => Spare<FloatingText>.Current.ForEachInUse(
        all,
        static (text, all) =>
        {
            if (all || text.Finished)
                Spare<FloatingText>.Current.Return(text);
        });

    private static Vector3 PlaceOf(CharacterEntity unit, string bone) => unit.ce.Bone(bone).Position;

    private static FloatingText PopText(CharacterEntity over, string words, Color color, float size)
    {
        var text = Spare<FloatingText>.Current.Take();
        (text.Text, text.Color, text.FontSize) = (words, color, size);
        (text.Life, text.Rise) = (TextSeconds, TextRise);
        (text.Number, text.Caption, text.Icon, text.Burst) = (null, null, null, false);

        var head = PlaceOf(over, CharacterModel.HeadBone);
        text.Object.Position = head with { Y = Math.Min(head.Y + AboveBar, HighestText) };
        text.Object.SetActive(true);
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
