using System.Text.Json.Nodes;
using Engine.Animation;
using Engine.Assets.Pictures;
using Engine.Web;

namespace Quillmarsh.Corvane;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class AnimatorHelper
{
    public static bool hasState(this Animator animator, string stateName) => animator.HasState(stateName);
}

public static partial class CLogger
{
    public static bool EnableLogByTargetServer() => LogLevel < 1;
}

public sealed partial class CNotificationCenter
{
    public Task WaitForNotify(object? target, string key) => WaitForNotifyTask(target, key);

    /// <summary>Ends when the key is posted or the token is cancelled, and then removes every handler of the target.</summary>
    public async Task WaitForNotifyTask(object? target, string key, CancellationToken token = default)
    {
        var posted = false;
        target ??= new object();
        AddHandler(target, key, _ => posted = true);

        await _loop.Until(() => posted || token.IsCancellationRequested, token: CancellationToken.None);
        RemoveHandler(target);
    }
}

public static partial class CPreferences
{
    public static void SetNetworkCustom(string? apiServerPrefix, string? logServerPrefix)
    {
        (Now.Custom.Api, Now.Custom.Log) = (apiServerPrefix, logServerPrefix);
        Now.Type = NETWORK_TYPE.API_REMOTE_CUSTOM;
        Now.IsRouted = false;
    }
}

/// <summary>A count of holders that refuses to go below zero.</summary>
public sealed class CRefCounter
{
    public int Count { get; private set; }

    public int Increment() => ++Count;

    public int Decrement() => Count > 0 ? --Count : throw new InvalidOperationException(nameof(Count));
}

public static partial class CollectionsHelper
{
    public static bool ContainsAll<T>(this IEnumerable<T> sequence, IEnumerable<T> values) => values.All(sequence.Contains);

    public static bool RemoveFast<T>(this IList<T> list, T value) => list.RemoveAtFast(list.IndexOf(value));

    public static bool RemoveFast<T>(this IList<T>? list, Func<T, bool> predicate) => list?.RemoveAtFast(IndexOf(list, predicate)) ?? false;

    /// <summary>Removes by moving the last element into the gap.</summary>
    public static bool RemoveAtFast<T>(this IList<T> list, int index)
    {
        if (index < 0)
            return false;

        list[index] = list[^1];
        list.RemoveAt(list.Count - 1);

        return true;
    }
}

/// <summary>Small operations on the object of a component.</summary>
public static class ComponentHelper
{
    public static T GetOrAddComponent<T>(this Component component)
        where T : Component, new() => component.Object.GetOrAdd<T>();
}

public static partial class CustomExtensions
{
    public static Observable<bool> OnToggleChangedAsObservable(this Toggle toggle) => toggle.Changed;
}

public static partial class EngineObjectHelper
{
    public static T GetOrAddComponent<T>(this SceneObject target)
        where T : Component, new() => target.GetOrAdd<T>();

    public static Component GetOrAddComponent(this SceneObject target, Type type) => target.Get(type) ?? target.Add(type);

    /// <summary>The command-line argument after the one of that name.</summary>
    public static string? GetArg(string name) => Environment.GetCommandLineArgs().SkipWhile(arg => arg != name).ElementAtOrDefault(1);
}

public static partial class EngineUIHelper
{
    public static void SetPlaceHolderText(this InputField inputField, string value) => CUIFunc.SetText(inputField.Placeholder, value);

    /// <summary>The lock ends on time even if the button is hidden meanwhile, or it would come back dead.</summary>
    public static void TimeLock(this Button button, float seconds) =>
        button.DelaySeconds(seconds, Clock.Unscaled).AsTask().LockButton(button).Forget();
}

public static partial class EngineYield
{
    public static Wait RealSeconds(ILifetime owner, float time) => owner.DelaySeconds(time, Clock.Unscaled);
}

/// <summary>Names of enumeration values.</summary>
public static class EnumHelper
{
    /// <summary>The name of a value; null where no member has it.</summary>
    public static string? ToName<T>(this T value)
        where T : struct, Enum => Enum.GetName(value);
}

/// <summary>
/// Readies touches for scenes that ask for them before they show a canvas. The engine has one dispatcher, whatever becomes of the object.
/// </summary>
public static class EventSystemHelper
{
    public static SceneObject CreateEventSystem()
    {
        _ = UiEvents.Current;
        return new SceneObject("EventSystem");
    }
}

public static partial class HttpHelper
{
    /// <summary>The request goes to its address and to no other. No request of the game asks for a 100-continue.</summary>
    public static void SetRequestDeclaredOnly(HttpCall request) => request.FollowsRedirects = false;
}

public static partial class HttpTextureCache
{
    /// <summary>Hands over the picture from the disk or else from the web; black if it cannot be had.</summary>
    public static async Task LoadFromCacheOrDownloadTexture(string key, string url, int version, Action<Picture>? callback)
    {
        var texture = await Load(key, url, version);

        callback?.Invoke(texture ?? black_texture);
    }
}

public static partial class JsonHelper
{
    /// <summary>Null for a text that holds no array.</summary>
    public static Array? GetJsonArray(string json, Type elementType) =>
        ToObject<JsonNode>(json) is JsonArray ? (Array?)ToObject(json, elementType.MakeArrayType()) : null;

    public static T[]? GetJsonArray<T>(string json) => (T[]?)GetJsonArray(json, typeof(T));

    public static bool TryGetArrayNode(JsonNode node, string key, out JsonArray? array) =>
        (array = GetValue(node, key) as JsonArray) is not null;
}

public static partial class MathHelper
{
    public static Vector3 GetPointOnBezierCurve(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        var u = 1 - t;

        return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
    }
}

/// <summary>The comings and goings of scenes.</summary>
public static class ObservableSceneEvent
{
    public static Observable<Scene> SceneUnloadedAsObservable() => SceneManager.Current.Unloaded;

    public static Observable<(Scene Scene, LoadMode Mode)> SceneLoadedAsObservable() => SceneManager.Current.Loaded;

    public static Observable<(Scene Old, Scene New)> ActiveSceneChangedAsObservable() => SceneManager.Current.ActiveChanged;
}

public static partial class PathHelper
{
    /// <summary>Whether it could name a file, and has a suffix.</summary>
    public static bool ValidatePath(string? path) => Path.HasExtension(path) && !path.AsSpan().ContainsAny(Path.GetInvalidPathChars());
}

public static partial class RectTransformHelper
{
    public static UiRect? GetRectTransform(this SceneObject target) => target.Get<UiRect>();

    public static UiRect? GetRectTransform(this Component target) => target.Object.Get<UiRect>();

    /// <summary>Makes it fill its anchors.</summary>
    public static void InitPosition(this UiRect rect) => (rect.OffsetMin, rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
}

public static partial class StringHelper
{
    public static bool ContainsSpace(string str) => str.Any(char.IsWhiteSpace);

    public static bool ContainsSpecialChar(string str) => str.Any(Special.Contains);

    public static bool ContainsEmoji(string value) => value.Any(char.IsSurrogate);
}

/// <summary>Draws from the [min, max] pairs that tables hold.</summary>
public static class TableHelper
{
    public static int RandomRangeByMinMax(this int[] range) => Dice.Rules.Range(range[0], range[1]);

    public static float RandomRangeByMinMax(this float[] range) => Dice.Rules.Range(range[0], range[1]);
}

/// <summary>An object's place on the ground, and points around it that ignore its scale.</summary>
public static class TransformHelper
{
    public static Vector2 GetPositionXZ(this SceneObject transform) => transform.Position.GetXZ();

    public static Vector2 GetForwardXZ(this SceneObject transform) => transform.Forward.GetXZ();

    public static Vector2 GetRightXZ(this SceneObject transform) => transform.Right.GetXZ();

    public static Vector3 TransformPointUnscaled(this SceneObject transform, Vector3 point) =>
        transform.Position + Vector3.Transform(point, transform.Rotation);

    public static Vector3 InverseTransformPointUnscaled(this SceneObject transform, Vector3 point) =>
        Vector3.Transform(point - transform.Position, Quaternion.Inverse(transform.Rotation));
}

public static partial class Vector2Helper
{
    /// <summary>Counter-clockwise.</summary>
    public static Vector2 Rotate(this Vector2 v, float degrees) =>
        Vector2.Transform(v, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));

    public static Vector3 ConvertXZToVector3(this Vector2 v) => new(v.X, 0, v.Y);
}

public static partial class Vector3Helper
{
    public static Vector2 GetXZ(this Vector3 v) => new(v.X, v.Z);

    public static Vector3 Mul(Vector3 a, Vector3 b) => a * b;

    public static Vector3 MakeVec3(float value) => new(value);
}
