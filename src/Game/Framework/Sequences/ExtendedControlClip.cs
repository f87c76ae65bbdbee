using Engine.Animation;
using Engine.Graphics;

namespace Kav.Framework.Sequences;

/// <summary>
/// A span of a sequence that takes over an object, or a new one from a template: it shows and places it, and gives its own time to the
/// object's sequences, effects and <see cref="ITimeControl"/> components.
/// </summary>
public sealed class ExtendedControlClip
{
    private const int k_MaxRandInt = 10000;

    /// <summary>Lets a nested sequence reach its very end within the clip.</summary>
    private const double Tick = 1e-12;

    /// <summary>The second of the sequence at which the span begins.</summary>
    public float start;

    /// <summary>Duration of the span in seconds. Without it, the span is as long as what it controls.</summary>
    public float? length;

    /// <summary>The seconds of what it controls that are skipped.</summary>
    public float clipIn;

    public float timeScale = 1;

    /// <summary>What is controlled, or with a template the parent of that.</summary>
    public SceneObject? sourceObject;

    /// <summary>The address of a template.</summary>
    public string? templateObject;

    public bool updateParticle = true;

    /// <summary>Makes the effects look the same at each playback. With 0, one is drawn.</summary>
    public uint particleRandomSeed;

    public bool updateDirector = true;
    public bool updateTimeControl = true;

    /// <summary>Whether sequences and effects are also looked for below the object.</summary>
    public bool searchHierarchy;

    /// <summary>Whether the object is shown for the span and hidden outside it.</summary>
    public bool active = true;

    public PostPlaybackState postPlayback = PostPlaybackState.Revert;
    public Vector3 offsetLocation;

    /// <summary>Turn of what the clip shows, in degrees.</summary>
    public Vector3 offsetRotation;

    public Vector3 offsetScale = Vector3.One;

    private bool m_SupportLoop;

    /// <summary>The seconds that the longest of the controlled sequences and effects takes; infinite without any.</summary>
    public double duration { get; private set; } = double.PositiveInfinity;

    public ClipCaps clipCaps => ClipCaps.ClipIn | ClipCaps.SpeedMultiplier | (m_SupportLoop ? ClipCaps.Looping : ClipCaps.None);

    public bool controllingDirectors { get; set; }

    public bool controllingParticles { get; set; }

    /// <summary>Builds the nodes of one playback, and applies the offsets on top of the object's present pose.</summary>
    /// <param name="owner">The object whose sequence holds the clip.</param>
    public ControlNode CreateNodes(SceneObject owner)
    {
        var enclosing = owner.Get<ExtendedControlTrack>()?.EnclosingTemplates ?? [];
        var mixer = new MixerNode();
        var root = sourceObject == null ? null : sourceObject;
        (duration, m_SupportLoop, controllingDirectors, controllingParticles) = (double.PositiveInfinity, false, false, false);

        if (enclosing.Contains(templateObject, StringComparer.OrdinalIgnoreCase))
        {
            Log.Warning($"A clip of {owner} would make {templateObject} inside itself without end, so it makes no more.");
            return mixer;
        }

        if (templateObject is not null)
        {
            root = Template.Instantiate(templateObject, root, active: !active);
            root.AllInChildren<ExtendedControlTrack>(true).ForEach(track => track.EnclosingTemplates = [.. enclosing, templateObject]);
            mixer.Inputs.Add(new TemplateNode(root));
        }

        if (root != null)
            AddNodes(mixer.Inputs, root, owner);

        return mixer;
    }

    /// <summary>The time of what is controlled at a second of the sequence; null outside the span.</summary>
    internal float? TimeAt(float sequenceTime)
    {
        var time = clipIn + (sequenceTime - start) * timeScale;
        var isOver = length is { } seconds ? sequenceTime >= start + seconds : time >= duration;

        return sequenceTime < start || isOver ? null : time;
    }

    private void AddNodes(List<ControlNode> nodes, SceneObject root, SceneObject owner)
    {
        var directors = updateDirector ? Collect<Sequence>(root, searchHierarchy) : [];
        var particles = updateParticle ? GetControllableParticleSystems(root) : [];
        UpdateDurationAndLoopFlag(directors, particles);

        if (root == owner)
        {
            Log.Warning($"A clip of {owner} controls the very sequence that plays it.");
            (active, updateDirector) = (false, updateDirector && searchHierarchy);
        }

        if (particleRandomSeed == 0)
            particleRandomSeed = (uint)Dice.Effects.Range(1, k_MaxRandInt);

        directors.RemoveAll(director => director.Object == owner);
        (controllingDirectors, controllingParticles) = (directors.Count > 0, particles.Count > 0);

        if (active)
            nodes.Add(new ActivationNode(root, postPlayback));

        nodes.Add(new TransformControlNode(root, offsetLocation, offsetRotation, offsetScale));
        nodes.AddRange(directors.Select(director => new DirectorNode(director)));
        nodes.AddRange(particles.Select(effect => new ParticleNode(effect, (int)particleRandomSeed)));

        if (updateTimeControl)
            nodes.AddRange(root.AllInChildren<ITimeControl>().Select(control => new TimeControlNode(control)));
    }

    private static List<T> Collect<T>(SceneObject root, bool below) where T : class =>
        below ? root.AllInChildren<T>(includeInactive: true) : [.. root.Components.OfType<T>()];

    private List<Effect> GetControllableParticleSystems(SceneObject root) =>
        Collect<Effect>(root, below: searchHierarchy || root.Get<Effect>() != null);

    private void UpdateDurationAndLoopFlag(List<Sequence> directors, List<Effect> particles)
    {
        duration = directors.Select(director => director.Length > 0 ? director.Length + Tick : 0)
            .Concat(particles.Select(effect => effect.Model?.Length ?? 0d))
            .DefaultIfEmpty(double.PositiveInfinity).Max();

        m_SupportLoop = directors.Exists(director => director.Loops) || particles.Exists(effect => effect.Loop);
    }
}

/// <summary>What a clip's span may do with the time of what it controls.</summary>
[Flags]
public enum ClipCaps
{
    None = 0,
    Looping = 1,
    ClipIn = 4,
    SpeedMultiplier = 8,
}

/// <summary>How a controlled object is left when its sequence ends.</summary>
public enum PostPlaybackState
{
    Active = 0,
    Inactive = 1,
    Revert = 2,
}
