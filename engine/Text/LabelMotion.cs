namespace MorvellanEngine;

/// <summary>Typewriter and counter animations for labels.</summary>
public static class LabelMotion
{
    extension(Label label)
    {
        /// <summary>
        /// Reveals the text letter by letter. The duration counts the characters of tags too.
        /// </summary>
        public Tween Type(float secondsPerLetter = .05f)
        {
            label.Typed = 0;
            float seconds = label.Text.Length * secondsPerLetter;
            return Tween
                .Run(seconds, t => label.Typed = (int)(label.Letters * t), Ease.Linear)
                .OwnedBy(label);
        }

        /// <summary>Counts from one number to another, formatted by write if it is given.</summary>
        public Tween Count(int from, int to, float seconds, Func<int, string>? write = null)
        {
            void Show(float t)
            {
                int number = from + (int)Math.Round((to - from) * (double)t);
                label.Text = write?.Invoke(number) ?? $"{number}";
            }
            return Tween.Run(seconds, Show).OwnedBy(label);
        }
    }
}
