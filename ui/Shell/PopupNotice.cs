using MorvellanEngine;
using MorvellanEngine.Paper;

namespace MorvellanUI;

/// Tells that something has happened.
public sealed class PopupNotice : NoticeBase
{
    protected override Node Page { get; } = new PopupPage { Size = (800, 500), Anchor = Vec2.Half };
}
