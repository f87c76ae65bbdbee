// Compiled once for each FloorPattern, whose number is Pattern.
in vec3 position;

uniform sampler2D uShadows;
uniform vec4 uShadowArea;
uniform vec2 uField;
uniform float uOpenSide;
uniform float uTile;
uniform vec3 uDarkStone;
uniform vec3 uLightStone;
uniform vec4 uDrift;
uniform vec4 uInlay;

// The spot that the camera looks at, and the radius and colour of the light on it.
uniform vec3 uFocus;
uniform vec3 uPool;

struct Stone
{
    // The way to the nearest joint, the way from the stone's middle, and a number of its own.
    float inside;
    vec2 offset;
    float luck;
};

Stone course(vec2 p, vec2 size, float rounding, float shift)
{
    float row = floor(p.y / size.y);
    p.x += (mod(row, 2.0) * 0.5 + shift * hash(vec2(row, 3.0))) * size.x;
    vec2 offset = (fract(p / size) - 0.5) * size;
    vec2 beyond = abs(offset) - size * 0.5 + rounding;
    float inside = rounding - length(max(beyond, 0.0)) - min(max(beyond.x, beyond.y), 0.0);
    return Stone(inside, offset / size, hash(vec2(floor(p.x / size.x), row)));
}

Stone rings(vec2 p, vec2 size)
{
    float ring = floor(length(p) / size.y);
    float around = max(1.0, floor((ring + 0.5) * size.y * 2.0 * Pi / size.x));
    return course(vec2(atan(p.x, p.y) / (2.0 * Pi) * around * size.x, length(p)), size, 0.06, 0.0);
}

Stone cracked(vec2 p, float size)
{
    vec2 cell = floor(p / size);
    float nearest = 9.0;
    float second = 9.0;
    Stone stone = Stone(0.0, vec2(0.0), 0.0);

    for (int i = 0; i < 9; i++)
    {
        vec2 other = cell + vec2(i % 3, i / 3) - 1.0;
        float luck = hash(other);
        vec2 offset = p / size - other - vec2(luck, fract(luck * 37.7)) * 0.8 - 0.1;
        float away = length(offset);
        second = min(second, max(away, nearest));

        if (away < nearest)
            stone = Stone(0.0, offset, luck);

        nearest = min(nearest, away);
    }

    stone.inside = (second - nearest) * size * 0.55;
    return stone;
}

Stone scales(vec2 p, float size)
{
    p /= vec2(size, size * 0.7);
    float row = floor(p.y);
    vec2 upper = vec2(fract(p.x + row * 0.5) - 0.5, fract(p.y));
    float lip = 0.55 * (1.0 - sqrt(1.0 - 4.0 * upper.x * upper.x * 0.96));

    if (upper.y >= lip)
        return Stone(min(upper.y - lip, 1.0) * size * 0.7, vec2(0.0, upper.y - 0.6), hash(vec2(floor(p.x + row * 0.5), row)));

    float side = 0.5 - abs(fract(p.x + row * 0.5 - 0.5) - 0.5);
    return Stone(min(lip - upper.y, side) * size * 0.5, vec2(0.0, 0.4), hash(vec2(floor(p.x + row * 0.5 - 0.5), row - 1.0)));
}

float clockFace(vec2 p, float pixel)
{
    float r = length(p) / (uField.x * 0.5 - 1.0) * 14.0;
    float turn = atan(p.x, p.y) / (2.0 * Pi);
    float hour = (fract(turn * 12.0 + 0.5) - 0.5) * r * Pi / 6.0;
    float minute = (fract(turn * 60.0 + 0.5) - 0.5) * r * Pi / 30.0;
    float marks = line(r - 13.6, 0.09, pixel) + line(r - 12.7, 0.04, pixel) + line(r - 9.4, 0.04, pixel) + line(r - 1.0, 0.08, pixel);
    marks += line(minute, 0.04, pixel) * line(r - 13.15, 0.45, pixel) + line(abs(hour) - 0.26, 0.11, pixel) * line(r - 11.05, 1.1, pixel);
    marks += line(p.x, 0.3 * (1.0 - r / 12.0), pixel) * step(0.0, p.y) * step(1.0, r);
    return marks + line(p.y, 0.42 * (1.0 - r / 8.0), pixel) * step(p.x, 0.0) * step(1.0, r);
}

float shadowAt(vec2 p)
{
    vec2 at = within(uShadowArea, p);
    vec2 reach = vec2(0.045, 0.018) / uShadowArea.zw * 0.5;
    return 0.25 * (texture(uShadows, at + reach).a + texture(uShadows, at - reach).a
        + texture(uShadows, at + vec2(-reach.y, reach.x)).a + texture(uShadows, at + vec2(reach.y, -reach.x)).a);
}

void main()
{
    vec2 p = position.xz;
    vec2 fromMiddle = p - vec2(0.0, uField.y * 0.5);
    float pixel = length(fwidth(p)) * 0.7;
    vec4 broad = noise(p * 0.031);
    vec4 fine = noise(p * 0.21 + 0.3);
    float beyondField = max(abs(p.x) - uField.x * 0.5, p.y - uField.y - 5.0);
    float joint = 0.022;
    float wet = 0.25;
    float grain = fine.g;
    float inlay = line(beyondField + 0.9, 0.04, pixel);

#if Pattern == 0
    Stone stone = course(p + (broad.gb - 0.5) * 0.5 + (fine.rb - 0.5) * 0.08, vec2(1.3, 1.0) * uTile, 0.22 * uTile, 0.6);
#elif Pattern == 1
    Stone stone = scales(p, uTile);
    grain = grain * 0.5 + 0.2 - stone.offset.y * 1.1;
    inlay = 0.0;
#elif Pattern == 2
    Stone stone = cracked(p + (fine.rb - 0.5) * 0.25, uTile);
    wet = 0.0;
    inlay = 0.0;
#elif Pattern == 3
    Stone stone = rings(fromMiddle, vec2(2.0, 1.0) * uTile);
    inlay = ramp(0.06, 0.0, stone.inside) * ramp(0.55, 0.72, broad.b) + line(length(fromMiddle) - uTile * 8.0, 0.05, pixel);
#elif Pattern == 4
    Stone stone = course(p, vec2(9.0, 1.0) * uTile, 0.04, 1.0);
    grain = noise(p * vec2(0.04, 1.1) + stone.luck).g * 1.6 - 0.3;
    grain -= 3.0 * line(length(vec2((0.5 - abs(stone.offset.x)) * 9.0 - 0.3, abs(stone.offset.y) - 0.24)), 0.05, pixel);
    inlay = 0.0;
#elif Pattern == 5
    Stone stone = cracked(p + (broad.gb - 0.5) * 1.4, uTile);
    wet = 0.8;
    inlay = ramp(0.07, 0.0, stone.inside) * ramp(0.42, 0.66, broad.b);
#elif Pattern == 6
    Stone stone = course(vec2(p.x + p.y, p.y - p.x) * 0.7071, vec2(uTile), 0.03, 0.0);
    grain += 0.7 * ramp(0.03, 0.0, abs(noise(p * 0.06 + stone.luck).r - 0.5));
    wet = 0.7;
    inlay += line(abs(p.x) - 2.6, 0.035, pixel);
#else
    Stone stone = rings(fromMiddle, vec2(1.6, 1.0) * uTile);
    wet = 0.5;
    inlay = min(clockFace(fromMiddle, pixel), 1.0);
#endif

    float gap = ramp(joint + pixel, joint - pixel, stone.inside);
    vec3 color = mix(uDarkStone, uLightStone, stone.luck * 0.5 + broad.r * 0.6 - 0.05) * (0.88 + 0.24 * grain);
    color *= 1.0 + ramp(0.16, joint, stone.inside) * 0.16 * dot(normalize(stone.offset + 1e-4), normalize(uSun.xz));
    color = mix(color, uDarkStone * 0.5, gap * 0.7);

    float heap = noise(p * 0.016 + 0.1).g * 0.66 + broad.b * 0.34 + uDrift.w - 0.5 + gap * 0.05 + ramp(-3.0, 3.0, beyondField) * 0.3;
    float drift = ramp(0.48, 0.62, heap) * step(0.01, uDrift.w);
    float ripple = sin(p.y * 5.0 + p.x * 1.5 + broad.r * 16.0) * ramp(0.55, 0.75, heap);
    color = mix(color, uDrift.rgb * (0.92 + 0.04 * ripple + fine.g * 0.1), drift * 0.92);
    inlay *= 1.0 - drift * 0.9;
    color = mix(color, uInlay.rgb * (1.0 - fine.r * 0.3), inlay * 0.65);

    // Where the walls are left out, the ground does not keep the dark shape of what stood on it.
    vec4 lamp = lamps(p);
    float shadow = max(shadowAt(p), lamp.a * ramp(5.0, 1.5, p.x * uOpenSide - uField.x * 0.5));
    color *= uFromSky * 0.8 + uSunColor * 0.66 * (1.0 - shadow) + lamp.rgb * (1.0 - shadow * 0.4);

    // A pool of warm light lies where the camera looks, so that dark figures stand out against the floor.
    vec2 fromFocus = (p - uFocus.xy) / uFocus.z;
    color *= 0.9 + uPool * exp(-dot(fromFocus, fromFocus));

    float sheen = pow(clamp(1.0 - normalize(uEye - position).y, 0.0, 1.0), 3.0) * (0.3 + stone.luck * fine.r) * (1.0 - gap) * wet;
    float glow = inlay * uInlay.w * (0.7 + 0.3 * sin(uTime * 1.5 - p.y * 0.35));
    color += (uFog.rgb + lamp.rgb * 0.5) * sheen * (1.0 - shadow * 0.65) + uInlay.rgb * glow * 0.5;
    result = vec4(darkened(mix(color, uFog.rgb, fogAt(position)), uDark), glow * 0.5 * (1.0 - uDark));
}
