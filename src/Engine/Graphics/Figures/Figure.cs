using Engine.Animation;
using Engine.Assets;

namespace Engine.Graphics;

/// <summary>
/// A character in the world. It moves as the animator on its object says, where a motion of any kind stands for the
/// model's clip of the same name, stretched to fit. A clip that is played by hand takes over until <see cref="Stop"/>.
/// </summary>
public sealed partial class Figure : Visual
{
    private const string IdleClip = "idle";
    private const string RecoilClip = "hit";

    private Animator? _animator;

    public FigureModel? Model
    {
        get;
        set
        {
            field = value;
            Stop();
            _shownClip = null;
        }
    }

    /// <summary>How white it flashes, 0 to 1.</summary>
    public float Flash { get; set; }

    public Color FlashTint { get; set; } = Color.White;

    /// <summary>Moves it where it is drawn, and for no rule.</summary>
    public Vector3 Shake { get; set; }

    /// <summary>
    /// For how many seconds it has been reeling from a blow, and how hard, 0 to 1, whatever else it does. Before 0, the blow still
    /// holds it in the pose in which it was struck.
    /// </summary>
    public (float Seconds, float Force) Recoil { get; set; }

    /// <summary>How far the figure is dissolved: 0 is whole, 1 is gone.</summary>
    public float Dissolve { get; set; }

    /// <summary>How strongly its edges shine in its element's colour, 0 to 1.</summary>
    public float Aura { get; set; }

    /// <summary>Darkens this one figure as the dark layer would, 0 to 1.</summary>
    public float Dim { get; set; }

    /// <summary>Veins of the dark crawl over it.</summary>
    public bool Tainted { get; set; }

    public bool Shadow { get; set; } = true;

    /// <summary>Draws it translucent although its model is no spirit.</summary>
    public bool AsSpirit { get; set; }

    public bool IsSpirit => AsSpirit || Model is { IsSpirit: true };

    /// <summary>Whether the figure belongs to a <see cref="FigureView"/>, and the world does not show it.</summary>
    internal bool IsOnScreen { get; init; }

    public static Figure Create(string address, SceneObject? parent = null)
    {
        var model = AssetStore.Current.Load<FigureModel>(address);
        return new SceneObject(model.Name, parent).Add(new Figure { Model = model });
    }

    /// <summary>Where "head", "chest" or "weapon" is in this step, drawn or not. Other names give the feet.</summary>
    public Vector3 Socket(string name)
    {
        if (Model is not { } model || !model.Sockets.TryGetValue(name, out var found))
            return Object.Position;

        Span<BonePose> poses = stackalloc BonePose[Rig.MostBones];
        Span<Matrix4x4> placed = stackalloc Matrix4x4[Rig.MostBones];
        var (clip, time) = Playing(model);
        clip.Sample(time, poses);
        model.Rig.Place(poses, Matrix4x4.CreateScale(model.Size) * Object.LocalToWorld, placed);
        return Vector3.Transform(found.Offset, placed[found.Bone]);
    }

    private (Clip Clip, float Time) Playing(FigureModel model)
    {
        if (_played is not null)
            return (_played, _playedTime);

        if (_animator == null)
            _animator = Object.Get<Animator>();

        if (_animator != null && (_animator.Next ?? _animator.Current) is { } state)
        {
            if (state.Motion is Clip own && own.Tracks.Length == model.Rig.Bones.Length)
                return (own, state.Time);

            if (model.Clips.TryGetValue(state.Motion.Name, out var namesake))
                return (namesake, namesake.Loops ? state.Time : state.NormalizedTime * namesake.Length);
        }

        return (model.Clips[IdleClip], _playedTime);
    }
}
