namespace Ondrel;

/// <summary>Hands out copies of one object and takes them back. All pools of the same object share their parked copies.</summary>
public sealed partial class TemplateObjectPool : Component
{
    /// <summary>The object that is copied, which must itself have come from a template.</summary>
    public SceneObject? Original;

    private SceneObject? m_InternalInactiveObjectNode;

    private static Yard Shared => GameLoop.Current.Service<Yard>();

    private SceneObject Holder => m_InternalInactiveObjectNode != null
        ? m_InternalInactiveObjectNode
        : m_InternalInactiveObjectNode = new SceneObject(Original!.Name, Shared.Root, active: false);

    public void Initialize() => Terminate();

    /// <summary>The copy that has waited longest, or a new one. Null if the waiting one has been destroyed meanwhile.</summary>
    public SceneObject? Dequeue(SceneObject? parent, bool worldPositionStays)
    {
        if (Original == null)
            throw new InvalidOperationException($"{this} has no {nameof(Original)} to copy.");

        var copy = Shared.QueueOf(Original).TryDequeue(out var parked) ? parked : Template.Copy(Original, active: false);

        if (copy == null)
            return null;

        copy.MoveToScene(SceneManager.Current.Active);
        Place(copy, parent, worldPositionStays);
        copy.SetActive(true);
        return copy;
    }

    public void Enqueue(SceneObject? copy)
    {
        if (copy == null)
            return;

        if (Original == null)
        {
            copy.Destroy();
            return;
        }

        copy.SetActive(false);
        Place(copy, Holder, worldPositionStays: false);
        Shared.QueueOf(Original).Enqueue(copy);
    }

    /// <summary>Destroys the parked copies, also those of other pools of the same object. Copies in use stay.</summary>
    public void Terminate()
    {
        if (Original is not null && Shared.s_Objects.Remove(Original, out var parked))
            parked.ForAll(copy => copy.Destroy());

        if (m_InternalInactiveObjectNode != null)
            m_InternalInactiveObjectNode.Destroy();
    }

    protected override void OnDestroyed() => Terminate();

    private void Place(SceneObject copy, SceneObject? parent, bool worldPositionStays)
    {
        copy.SetParent(parent, worldPositionStays);
        (copy.LocalPosition, copy.LocalRotation, copy.LocalScale) = (Original!.LocalPosition, Original.LocalRotation, Original.LocalScale);
    }

    private sealed class Yard
    {
        private SceneObject? s_InactivePoolObjects;

        public Dictionary<SceneObject, Queue<SceneObject>> s_Objects { get; } = [];

        public SceneObject Root
        {
            get
            {
                if (s_InactivePoolObjects == null)
                    (s_InactivePoolObjects = new SceneObject("InactivePoolObjects", active: false)).KeepAcrossScenes();

                return s_InactivePoolObjects;
            }
        }

        public Queue<SceneObject> QueueOf(SceneObject original) => s_Objects.GetValueOrDefault(original) ?? (s_Objects[original] = []);

        public void DestroyRoot()
        {
            if (s_InactivePoolObjects != null)
                s_InactivePoolObjects.DestroyNow();
        }
    }
}
