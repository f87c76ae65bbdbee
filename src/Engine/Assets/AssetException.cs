namespace Engine.Assets;

/// <summary>Content that is missing, damaged or of another kind than was asked for.</summary>
public sealed class AssetException(string message, Exception? cause = null) : Exception(message, cause);
