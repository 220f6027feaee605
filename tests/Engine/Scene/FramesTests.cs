namespace Morvellan.Tests;

public sealed class FramesTests : ScreenTest
{
    public FramesTests() => Open();

    /// <summary>What is posted after the last frame never runs, so the test must not wait for it.</summary>
    [Fact]
    public void A_test_can_end_right_after_a_wait()
    {
        Wait().Forget();
        game.Step();

        static async Task Wait() => await Frames.Next();
    }
}
