namespace Quillmarsh.Corvane;

/// <summary>Lets its object outlast scene changes.</summary>
public sealed class CKeepAcrossScenes : Component
{
    protected override void OnCreated() => Object.KeepAcrossScenes();
}
