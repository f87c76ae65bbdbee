namespace Ondrel;

/// <summary>Says which objects to render into a picture, where each of them stands, and how the camera looks at them.</summary>
public sealed partial class RenderTexturePreset : Component
{
    public Vector3 CameraDistance = new(0, -1.5f, -3);
    public Vector3 CameraLookAt;
    public Vector3 CameraRotation;

    /// <summary>The camera's vertical angle of view, in degrees.</summary>
    public float CameraFov = 60;

    public float CameraNear = 0.3f;
    public float CameraFar = 1000;
    public bool Orthographic = true;
    public float OrthographicSize = 2;

    private List<TransformDataCollection> collectionList = [];

    public List<ObjectInfo> ObjectInfoList { get; } = [];

    protected override void OnCreated() => collectionList = Object.AllInChildren<TransformDataCollection>();

    /// <summary>One template, and the place in a collection where its copy is to stand.</summary>
    public sealed record ObjectInfo(AssetReference assetReference, int collectionIndex, int transformIndex);
}

/// <summary>A row of places, which are the children of its object.</summary>
public sealed class TransformDataCollection : Component
{
    public List<SceneObject> Transforms { get; } = [];

    public void CollectChild()
    {
        Transforms.Clear();
        Transforms.AddRange(Object.Children);
    }

    protected override void OnCreated() => CollectChild();
}
