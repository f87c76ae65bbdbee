namespace Quillmarsh.Corvane;

/// <summary>The parts of a screen, by name.</summary>
public class View : MonoBase;

/// <summary>What a screen does: it fills its view from the models and acts on the player's touches.</summary>
public class Presenter : MonoBase;

/// <summary>A presenter whose view stands on the same object.</summary>
public class Presenter<T> : Presenter
    where T : class
{
    private T? m_View;

    public T View => m_View ??= Object.Get<T>() ?? throw new InvalidOperationException($"m_View is null (Type = {typeof(T).Name})");
}

/// <summary>A parameter that only tells two overloads apart.</summary>
public sealed class SafeOverloading;
