namespace Engine.Assets.Pictures;

/// <summary>Reads picture files that did not come through the builder. A host with a window provides one.</summary>
public interface IPictureDecoder
{
    /// <summary>Reads a picture from a file's bytes. Null for one that is no picture, or too large a one.</summary>
    PicturePage? Decode(byte[] file);
}
