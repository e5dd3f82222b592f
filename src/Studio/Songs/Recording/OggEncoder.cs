using System.ComponentModel;
using System.Diagnostics;
using Lanelight.Studio.Sounds;

namespace Lanelight.Studio.Songs.Recording;

/// <summary>Songs are long and in stereo: they are worth the encoder of vorbis-tools, which only rendering needs.</summary>
static class OggEncoder
{
    public static void Write(Sound sound, string file, int quality)
    {
        using var encoder = Start(
        [
            "--quiet", "--raw", "--raw-bits=16", $"--raw-chan={sound.Channels.Length}", $"--raw-rate={sound.Rate}",
            $"--quality={quality}", "--output", file, "-",
        ]);
        using (var input = new BinaryWriter(encoder.StandardInput.BaseStream))
            for (var i = 0; i < sound.Length; i++)
                foreach (var channel in sound.Channels)
                    input.Write((short)Math.Round(Math.Clamp(channel[i], -1, 1) * 32767));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0)
            throw new IOException($"oggenc can't write {file}");
    }

    static Process Start(string[] arguments)
    {
        try
        {
            return Process.Start(new ProcessStartInfo("oggenc", arguments) { RedirectStandardInput = true })!;
        }
        catch (Win32Exception)
        {
            throw new FileNotFoundException("Recordings need the program oggenc. Debian and its kin have it in the package vorbis-tools.");
        }
    }
}
