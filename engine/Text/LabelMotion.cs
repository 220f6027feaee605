namespace MorvellanEngine;

/// <summary>
/// Texts that appear letter by letter and numbers that run. Complete() jumps to the end.
/// </summary>
public static class LabelMotion
{
    extension(Label label)
    {
        /// <summary>
        /// Types the text of the label. Tags and pictures stay whole but take their time too.
        /// </summary>
        public Tween Type(float secondsPerLetter = .05f)
        {
            label.Typed = 0;
            float seconds = label.Text.Length * secondsPerLetter;
            return Tween
                .Run(seconds, t => label.Typed = (int)(label.Letters * t), Ease.Linear)
                .OwnedBy(label);
        }

        /// <summary>
        /// Runs a number through the label, written as it is or in words of its own.
        /// </summary>
        public Tween Count(int from, int to, float seconds, Func<int, string>? write = null)
        {
            void Show(float t)
            {
                int number = from + (int)((to - from) * (double)t);
                label.Text = write?.Invoke(number) ?? $"{number}";
            }
            return Tween.Run(seconds, Show).OwnedBy(label);
        }
    }
}
