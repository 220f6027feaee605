/*
 * Fades a single source frame by frame, as coroutines: FadeIn starts it from silence and FadeOut
 * stops it at the end. Steps scale with the frame's duration, so the length of a fade does not
 * depend on the frame rate.
 */
using System.Collections;

namespace MorvellanCore;

public static partial class MorvellanCoreUtil
{
    public static IEnumerator FadeIn(AudioSource audioSource, float FadeTime)
    {
        audioSource.Volume = 0;
        audioSource.Play();
        while (audioSource.Volume < 1)
        {
            audioSource.Volume = Math.Min(1, audioSource.Volume + Clock.Delta / FadeTime);
            yield return null;
        }
    }

    public static IEnumerator FadeOut(AudioSource audioSource, float FadeTime)
    {
        float startVolume = audioSource.Volume;
        while (audioSource.Volume > 0)
        {
            // Scaling by the starting volume makes a source at 0.5 take the full FadeTime too, in
            // steps half as large.
            audioSource.Volume = Math.Max(
                0,
                audioSource.Volume - startVolume * Clock.Delta / FadeTime
            );
            yield return null;
        }
        audioSource.Stop();
    }
}
