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
    private const float NumberSize = 37;
    private const float CriticalSize = 58;
    private const float WordSize = 28;
    private const float HeaviestBlow = 1.6f;
    private const float LettersInRoom = 3;

    /// <summary>Above a giant's head a text would leave the picture.</summary>
    private const float HighestText = 2.8f;

    private const float AboveBar = 0.4f;

    /// <summary>The room that a number takes, in metres.</summary>
    private static readonly Vector2 TextRoom = new(1.05f, 0.48f);

    /// <summary>Where a text may go, counted in that room from above its unit's bar. The nearer places come first.</summary>
    private static readonly Vector2[] TextPlaces =
        [new(0, 0), new(0, 1), new(-1, 0), new(1, 0), new(-1, 1), new(1, 1), new(0, 2), new(-1, -1), new(1, -1), new(-1, 2), new(1, 2)];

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
        var weight = float.Lerp(1, HeaviestBlow, Vectors.InverseLerp(0.25f, 1, (float)number / target.MaxHP));
        var text = PopText(target, "", color, Math.Max(NumberSize * weight, isCritical ? CriticalSize : 0));
        text.Number = number;

        // Only the heroes' luck is celebrated.
        if (isCritical && target.side != SideType.Ally)
            (text.Burst, text.Caption) = (true, _words.Critical);
    }

    /// <summary>Burning and mending come every second and show on the body anyway, so they only murmur. A loss is negative.</summary>
    public void ShowTick(CharacterEntity target, int change)
    {
        var color = change > 0 ? BattlePalette.Heal : target.side == SideType.Ally ? BattlePalette.Suffered : BattlePalette.Buff;
        PopText(target, change > 0 ? "+" : "", color, WordSize).Number = Math.Abs(change);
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

        PopText(entity, name, BattlePalette.Buff, WordSize).Icon = icon;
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

        var head = PlaceOf(over, CharacterModel.HeadBone);
        text.Object.Position = FreestPlaceNear(head with { Y = Math.Min(head.Y + AboveBar, HighestText) }, text);
        text.Object.SetActive(true);
        _texts.Add(text);
        return text;
    }

    // In a melee all numbers would lie on each other. They rise at one speed, so those that start apart stay apart.
    private Vector3 FreestPlaceNear(Vector3 head, FloatingText newcomer)
    {
        var (best, least) = (head, float.PositiveInfinity);

        foreach (var place in TextPlaces)
        {
            var spot = head + new Vector3(place * TextRoom, 0);
            var covered = 0f;

            foreach (var text in _texts)
                covered += Overlap(spot - text.Anchor, (RoomOf(newcomer) + RoomOf(text)) / 2) * (1 - text.Age / text.Life);

            if (covered < least)
                (best, least) = (spot, covered);
        }

        return best;
    }

    private static Vector2 RoomOf(FloatingText text) =>
        TextRoom * new Vector2(Math.Max(1, text.Text.Length / LettersInRoom), 1) * (text.FontSize / NumberSize);

    private static float Overlap(Vector3 apart, Vector2 room)
    {
        // Seen from the battle's camera, what is farther away stands higher in the picture.
        const float DepthAsHeight = 0.4f;
        var shared = Vector2.One - Vector2.Abs(new Vector2(apart.X, apart.Y + apart.Z * DepthAsHeight)) / room;

        return MathF.Max(shared.X, 0) * MathF.Max(shared.Y, 0);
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
