namespace Morvellan.Tests;

public sealed class WatchTests
{
    readonly Headless game = new(270, 480);
    readonly Watcher watcher = new();
    readonly List<string> heard = [];

    public delegate void Paid(string what, int amount, bool isGift);

    public static event Action? Ticked;
    public event Paid? Payment;

    sealed class Watcher : Node
    {
        public void On(object source, string name, Delegate handler) =>
            Watch(source, name, handler);

        public void Off(object source) => Unwatch(source);
    }

    void Hear(string what, int amount, bool isGift) => heard.Add($"{what} {amount} {isGift}");

    [Theory]
    [InlineData(true, "first third")]
    [InlineData(false, "first")]
    public void A_subscription_is_heard_only_while_enabled(bool isMadeEarly, string expected)
    {
        string now = "first";
        if (!isMadeEarly)
            game.Open(watcher);
        watcher.On(typeof(WatchTests), nameof(Ticked), () => heard.Add(now));
        if (isMadeEarly)
            game.Open(watcher);
        Ticked?.Invoke();
        (watcher.Active, now) = (false, "second");
        Ticked?.Invoke();
        (watcher.Active, now) = (true, "third");
        Ticked?.Invoke();
        watcher.Destroy();
        game.Step();
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Null(Ticked);
    }

    [Fact]
    public void An_event_of_any_delegate_type_can_be_watched_and_unwatched()
    {
        game.Open(watcher);
        watcher.On(this, nameof(Payment), Hear);
        Payment!("key", 3, true);
        watcher.Off(this);
        Assert.Equal(["key 3 True"], heard);
        Assert.Null(Payment);
    }

    [Theory]
    [InlineData("Missing")]
    [InlineData(nameof(Payment))]
    public void A_wrong_event_or_handler_throws(string name) =>
        Assert.Throws<ArgumentException>(() => watcher.On(this, name, () => { }));
}
