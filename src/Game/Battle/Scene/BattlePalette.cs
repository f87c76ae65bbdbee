namespace Kav.Battle.Scene;

/// <summary>What the colours on the field mean.</summary>
public static class BattlePalette
{
    public static readonly Color Friend = Color.FromRgb(0x4FB8FF);
    public static readonly Color Foe = Color.FromRgb(0xFF5A54);
    public static readonly Color Warning = Color.FromRgb(0xFF4A3A);
    public static readonly Color Aim = Color.FromRgb(0x6FF0E0);
    public static readonly Color Heal = Color.FromRgb(0x6FFFB0);
    public static readonly Color Buff = Color.FromRgb(0xFFC94A);
    public static readonly Color Critical = Color.FromRgb(0xFFD75A);
    public static readonly Color Dealt = Color.White;
    public static readonly Color Suffered = Color.FromRgb(0xFF7A70);
    public static readonly Color Shrugged = Color.FromRgb(0xC3CCF4);
}
