using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Assets.Sounds;
using Engine.Audio;
using Raylib_cs;

namespace Engine.Desktop.Audio;

/// <summary>
/// The speakers. They draw the mix on their own thread, so music goes on through a long frame and a tap is heard at once.
/// </summary>
public sealed unsafe partial class SoundDevice : IDisposable
{
    private const int Channels = 2;
    private const int BitsPerSample = 32;

    // In milliseconds. The device's own 30 are too few while the processor is busy with the picture, and the sound would tear.
    private const string SoundAhead = "80";

    /// <summary>The share of its volume that the device leaves a stream in the middle between the speakers.</summary>
    private const float CentreGain = 0.6875f;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    // The device calls back without a word on who asked; there is one device to a process.
    private static volatile AudioRenderer? _renderer;

    private readonly AudioStream _stream;

    private SoundDevice(AudioSystem audio)
    {
        audio.Renderer = _renderer = new AudioRenderer();
        _stream = Raylib.LoadAudioStream(SoundTake.Rate, BitsPerSample, Channels);
        Raylib.SetAudioStreamVolume(_stream, 1 / CentreGain);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    /// <summary>Holds all sound where it is, as the loop is held while the window is put away.</summary>
    public bool IsPaused
    {
        get;
        set
        {
            if (value == field)
                return;

            field = value;

            if (value)
                Raylib.PauseAudioStream(_stream);
            else
                Raylib.ResumeAudioStream(_stream);
        }
    }

    /// <summary>Connects the game's sound to the default device. Without one it gives none, and the game runs silent.</summary>
    public static SoundDevice? Open(AudioSystem audio)
    {
        HushSystemLibrary();

        // .NET keeps its environment to itself, so the sound server's library has to be told by the system's own call.
        if (OperatingSystem.IsLinux())
            _ = SetEnvironment("PULSE_LATENCY_MSEC", SoundAhead, overwrite: 0);

        Raylib.InitAudioDevice();

        if (Raylib.IsAudioDeviceReady())
            return new SoundDevice(audio);

        Log.Info("There is no sound device; the game runs silent.");
        return null;
    }

    // A device that hangs, as a sound server can, would otherwise keep the game from ending.
    public void Dispose()
    {
        Task.Run(() =>
        {
            Raylib.UnloadAudioStream(_stream);
            Raylib.CloseAudioDevice();
        }).Wait(Patience);

        _renderer = null;
    }

    // Linux's sound library prints every device that it tries in vain. It stays loaded, or it would forget its handler.
    private static void HushSystemLibrary()
    {
        if (OperatingSystem.IsLinux() && Log.PrintFrom > LogLevel.Info && NativeLibrary.TryLoad("libasound.so.2", out var library)
            && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void>, int>)setHandler)(&Ignore);
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore()
    {
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint samples) => _renderer?.Render(new Span<float>(buffer, (int)samples * Channels));
}
