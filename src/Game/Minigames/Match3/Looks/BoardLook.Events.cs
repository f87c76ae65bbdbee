using Engine.Graphics;

namespace Kav.Minigames.Match3;

// What is seen and heard of each thing that happens on the board.
public sealed partial class BoardLook : IBoardWatcher
{
    /// <summary>From this many moves down, a clock raises the alarm.</summary>
    public const int AlarmingMoves = 3;

    private readonly List<PieceMoments> _moments = [];
    private readonly Dictionary<Square, WorldSprite> _buried = [];

    private CellarEffects Effects => game.Looks.Effects;

    /// <summary>The two pieces, which have already changed squares, pass each other.</summary>
    public void ShowSwap(Move move)
    {
        MomentsOf(move.To.Item!).Swap = (Moment.Now, move.From.Place - move.To.Place, IsInFront: true);
        MomentsOf(move.From.Item!).Swap = (Moment.Now, move.To.Place - move.From.Place, IsInFront: false);
    }

    /// <summary>Shakes all that stands in a square.</summary>
    public void Rattle(Square square, float after = 0) => LookOf(square).Rattled = Moment.In(after);

    /// <summary>A clock has run out.</summary>
    public void Strike(itemTimeBomb bomb)
    {
        Effects.Explosion(WorldOf(bomb.square.Place), Theme.Current.Color("bad"), size: 1.5f);
        game.Looks.World.Shake(14, 0.5f);
        Play("snd_bomb_out");
    }

    public void Made(Item item)
    {
        while (_moments.Count <= item.instanceID)
            _moments.Add(new PieceMoments());

        MomentsOf(item).Forget();
    }

    public void Born(Item item)
    {
        MomentsOf(item).Born = Moment.Now;
        Effects.Sparks(WorldOf(item.square.Place), count: 8, speed: 300);
        Play("snd_special");
    }

    public void Landed(Item item)
    {
        MomentsOf(item).Landed = Moment.Now;
        Play("snd_drop");
    }

    public void Lit(Item item)
    {
        MomentsOf(item).Lit = Moment.Now;
        Play(item is ItemPackage ? "snd_fuse" : "snd_multicolor");

        if (item is ItemPackage)
            Fuse = (Moment.Now, item.square.Place);
    }

    public void Paired(Item one, Item other)
    {
        MomentsOf(one).Pair = (Moment.Now, other.square.Place - one.square.Place);
        MomentsOf(other).Pair = (Moment.Now, one.square.Place - other.square.Place);
        game.Looks.Dim();
        game.Looks.World.Shake(14, 0.6f);
        Play("snd_pair");
    }

    public void Burst(Item item, Blast blast)
    {
        var place = WorldOf(item.square.Place);

        if (blast.Gathers && item.Combinable)
        {
            Effects.Gather(Art.PictureOf(item), place, WorldOf(blast.Origin.Place));
            return;
        }

        Effects.Vanish(Art.PictureOf(item), place);
        Effects.Pop(place, item.Combinable ? item.color : -1);
        Effects.Crumbs(Art.CrumbOf(item), place, item is ItemSpiral ? 4 : 3);

        if (item is ItemSpiral)
            Effects.Puff(place, Color.FromRgb(0x38344E));

        if (!item.Combinable)
            Play(item is ItemSpiral ? "snd_break" : item is ItemIngredient ? "snd_deliver" : "snd_multicolor_burst");
    }

    public void StripedShow(Square from, Square first, Square last, bool horizontal)
    {
        Effects.Fire(WorldOf(from.Place), WorldOf(first.Place), WorldOf(last.Place), horizontal);
        game.Looks.World.Shake(5, 0.18f);
        Play("snd_hit_striped");
    }

    public void Exploded(Square square)
    {
        Effects.Explosion(WorldOf(square.Place), Color.White);
        game.Looks.World.Shake(9, 0.25f);
        Play("snd_hit_explosion");
    }

    public void Flew(Blast blast, Square to)
    {
        var load = blast.Carried == ItemsTypes.NONE ? null : Art.PictureOf(blast.Carried, blast.Color);

        Effects.Moth(WorldOf(blast.Origin.Place), WorldOf(to.Place), to, load);
        Play("snd_moth");
    }

    public void Threaded(Blast blast, Square to, float from, float until)
    {
        Effects.Thread(WorldOf(blast.Origin.Place), WorldOf(to.Place), blast.Color, from, until - from);
        LookOf(to).Held = (Moment.In(from), until - from);
    }

    public void Damaged(Square square, SquareTypes layer)
    {
        var (place, isGone) = (WorldOf(square.Place), !square.Has(layer));
        var (crumb, sound) = layer switch
        {
            SquareTypes.SolidBlock => ("crate", isGone ? "snd_break" : "snd_crate"),
            SquareTypes.SugarSquare => ("jam", "snd_jam"),
            SquareTypes.WireBlock => ("tape", "snd_tape"),
            _ => ("gloam", "snd_gloam_hit"),
        };

        if (isGone)
            Effects.Vanish(Art.PictureOf(layer)!, place);

        if (layer == SquareTypes.SolidBlock)
            Effects.Puff(place, Color.White);

        Effects.Crumbs(Art["match3/fx/crumb", crumb], place, layer == SquareTypes.SolidBlock ? 6 : 4);
        Rattle(square);
        Play(sound);
    }

    public void Covered(Square square, Square from)
    {
        LookOf(square).Covered = (Moment.Now, from.Place - square.Place, square.type);
        LookOf(square).Swallowed = square.IsBlocked ? Art.PictureOf(square.Item!) : null;
        Play(square.IsBlocked ? "snd_gloam" : "snd_jam");
    }

    public void Unearthed(Square main)
    {
        var sprite = _buried[main];

        sprite.Visible = false;
        Effects.Lift(sprite.Picture!, sprite.Object.Position, sprite.Size!.Value.X / sprite.Picture!.Size.X);
        Play("snd_deliver");
    }

    public void ShowPopupScore(int value, Square square, int color)
    {
        if (board.Rules.Data.showPopupScores && !game.IsOver)
            Effects.Score(value, WorldOf(square.Place), color);
    }

    public void TurnEnded(bool isGloamAsleep)
    {
        IsGloamAsleep = isGloamAsleep;

        foreach (var square in board.squaresArray)
        {
            if (square.Item is itemTimeBomb bomb)
                MomentsOf(bomb).Ticked = Moment.Now;
        }

        if (board.NextBomb is { timer: > 0 } next)
            Play(next.timer <= AlarmingMoves ? "snd_alarm" : "snd_tick");
    }

    internal PieceMoments MomentsOf(Item item) => _moments[item.instanceID];

    private static void Play(string sound) => MiniGameSoundBase.Instance.PlaySoundLimitByName(sound);

    private SquareLook LookOf(Square square) => _squares[square.col + board.maxCols * square.row];
}
