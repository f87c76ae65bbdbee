using Engine.Graphics;
using Kav.Assets;

namespace Kav.Ui.Framework;

/// <summary>A number in the world, centred on its object, with one picture of an atlas for each character.</summary>
public sealed partial class CSpriteNumber : Component
{
    private const int CharactersAtOnce = 5;
    private const int SortingOrder = 10;
    private const float PixelsPerUnit = 100;

    /// <summary>From how many digits on <see cref="MakeUnitStirng"/> uses each letter.</summary>
    private static readonly (int Digits, string Letter, long Size)[] units =
        [(14, "T", 1_000_000_000_000), (11, "B", 1_000_000_000), (8, "M", 1_000_000), (5, "K", 1_000)];

    public SpriteAtlas? NumberAtlas;

    /// <summary>The picture of a character is named by this and the character; that of the decimal point by this and "p".</summary>
    public string prefix = "";

    // From right to left.
    private readonly List<WorldSprite> digits = [];

    private bool isSetup;

    public Value<long> NumberValue { get; } = new();

    /// <summary>While it is off, the characters stay as they are and new numbers are not taken over.</summary>
    public Value<bool> useShort { get; } = new();

    /// <summary>The number last taken over.</summary>
    public long CurrentNumber { get; private set; }

    /// <param name="type">The letter of the unit, or none.</param>
    public static string NumberShortString(long number, string type)
    {
        var shown = number > 9999 ? number / Math.Max(Array.Find(units, unit => unit.Letter == type).Size, 1) : number;
        CLogger.Log($"NumberShortString = {shown}");
        return $"{shown}{type}";
    }

    /// <summary>A second call only sets the number.</summary>
    /// <param name="numberatlas">Without one, the atlas stays as it is.</param>
    public void SetUp(bool short_, long number, string prefix, SpriteAtlas? numberatlas)
    {
        if (isSetup)
        {
            SetNumber(number);
            return;
        }

        (isSetup, NumberAtlas, this.prefix, CurrentNumber) = (true, numberatlas ?? NumberAtlas, prefix, number);
        (NumberValue.Value, useShort.Value) = (number, short_);
        CreateNumberObjects();

        NumberValue.Where(value => value != CurrentNumber && useShort.Value)
            .Subscribe(value => UpdateNumber(CurrentNumber = value, useShort: true)).AddTo(this);

        useShort.Subscribe(isShort => UpdateNumber(CurrentNumber, isShort)).AddTo(this);
    }

    /// <summary>Shows a number, and takes any tint away.</summary>
    public void SetNumber(long number)
    {
        NumberValue.Value = number;
        SetColor(1, 1, 1, 1);

        if (CLogger.IsHeard)
            CLogger.Log($"SetNumber = {number}");
    }

    public void SetCommaUse(bool useshort) => useShort.Value = useshort;

    public void SetColor(float red, float green, float blue, float alpha)
    {
        foreach (var digit in digits)
            digit.Color = new Color(red, green, blue, alpha);
    }

    /// <summary>Shows a number in its short form, if that is asked for. A count of 1 is not worth showing, and hides all.</summary>
    public void UpdateNumber(long number, bool useShort)
    {
        if (useShort && isSetup)
            Show(number == 1 ? "" : CMiscFunc.ChangeNumberToString_KMB_v2(number));
    }

    /// <summary>Shows all digits of a number, unless it is <see cref="CurrentNumber"/>, which stays as it is.</summary>
    public void UpdateNumber(long number)
    {
        if (number != CurrentNumber && isSetup)
            Show(number < 0 ? "" : $"{number}");
    }

    /// <param name="text">From right to left.</param>
    public void SetAtlasNumber(string text)
    {
        MakeRoomFor(text.Length);

        foreach (var (index, character) in text.Index())
            digits[index].Picture = NumberAtlas?.GetSprite(prefix + (character == '.' ? 'p' : character));

        Sort();
    }

    public void SetAtlasNumber(long number) => SetAtlasNumber(number < 0 ? "" : Reversed($"{number}"));

    /// <summary>Shows that many characters, from the right, and hides the rest.</summary>
    public void SetDigitObject(int count)
    {
        MakeRoomFor(count);

        foreach (var (index, digit) in digits.Index())
            digit.Object.SetActive(index < count);
    }

    /// <summary>Lays the shown characters edge to edge. While one of them has no picture, nothing moves.</summary>
    public void Sort()
    {
        var shown = digits.FindAll(digit => digit.Object.ActiveSelf);

        if (shown.Exists(digit => digit.Picture is null))
            return;

        var edge = shown.Sum(WidthOf) / 2;

        foreach (var digit in shown)
        {
            digit.Object.LocalPosition = new Vector3(edge - WidthOf(digit) / 2, 0, 0);
            edge -= WidthOf(digit);
        }

        static float WidthOf(WorldSprite digit) => digit.Picture!.Size.X / PixelsPerUnit;
    }

    /// <summary>Adds five more characters, hidden.</summary>
    public void CreateNumberObjects()
    {
        for (var count = 0; count < CharactersAtOnce; count++)
            digits.Add(new SceneObject($"{digits.Count}", Object, active: false).Add(new WorldSprite { Order = SortingOrder }));
    }

    private static string Reversed(string text) => string.Concat(text.Reverse());

    private void Show(string text)
    {
        SetDigitObject(text.Length);
        SetAtlasNumber(Reversed(text));
    }

    private void MakeRoomFor(int count)
    {
        while (digits.Count < count)
            CreateNumberObjects();
    }
}

/// <summary>Sets up a sprite number and keeps it at <see cref="changenumber"/>, to try an atlas out.</summary>
public sealed class CSpriteNumberController : Component
{
    private const long FirstNumber = 3151862;

    public CSpriteNumber spritenumber = null!;

    /// <summary>The name of the atlas.</summary>
    public string _atlas = "";

    public string prefix = "";
    public long changenumber;

    protected override void OnStarted()
    {
        var atlas = new SpriteAtlas(_atlas);

        CLogger.Log($"Image rect = {atlas.GetSprite($"{prefix}0")?.Size}");
        CLogger.Log($"Image2 rect = {atlas.GetSprite($"{prefix}P")?.Size}");
        spritenumber.SetUp(short_: true, FirstNumber, prefix, atlas);
    }

    protected override void OnUpdate() => spritenumber.SetNumber(changenumber);
}
