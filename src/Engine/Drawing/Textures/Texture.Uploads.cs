using System.Collections;

namespace Lanelight.Engine;

/// <summary>Uploads that hold no step up: all that can be done for them beside the main thread comes first.</summary>
partial class Texture
{
    /// <summary>Bytes of pixels that <see cref="ReadyInPortions"/> sends in a step.</summary>
    const int Portion = 4 << 20;

    /// <summary>
    /// Has the pixels of these unpacked and memory fetched for them, beside the main thread, and tells whether all that is done:
    /// from then on <see cref="Ready"/> is quick. Ask in every step until it is.
    /// </summary>
    public static bool PrepareUpload(params IEnumerable<Texture> textures)
    {
        var isPrepared = true;
        foreach (var texture in textures)
            isPrepared &= texture.Usual.PrepareOwnUpload();
        return isPrepared;
    }

    /// <summary>A routine that sends these to the graphics card, a portion in a step, as soon as it is prepared.</summary>
    public static IEnumerator ReadyInPortions(IEnumerable<Texture> textures)
    {
        var waiting = new Queue<Texture>(textures);
        for (var portion = PrepareNext(waiting); portion.Count > 0;)
        {
            do
                yield return null;
            while (!PrepareUpload(portion));
            while (portion is [{ Bytes: > Portion } large] && !large.ReadyInParts(Portion))
                yield return null;
            portion.ForEach(static texture => texture.Ready());
            portion = PrepareNext(waiting);
        }
    }

    bool PrepareOwnUpload()
    {
        BeginUnpacking();
        if (Graphics == null || isCreated || pixels == null)
            return true;
        PrepareRoom();
        return HasPixels;
    }

    static List<Texture> PrepareNext(Queue<Texture> waiting)
    {
        List<Texture> portion = [];
        for (var bytes = 0L; waiting.TryPeek(out var next) && (bytes == 0 || bytes + next.Bytes <= Portion); bytes += next.Bytes)
            portion.Add(waiting.Dequeue());
        PrepareUpload(portion);
        foreach (var later in waiting.TakeWhile(static _ => !IsFarAhead))
            later.Prepare();
        return portion;
    }
}
