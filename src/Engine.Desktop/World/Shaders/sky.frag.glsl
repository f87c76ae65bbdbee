in vec2 uv;

uniform vec3 uRight;
uniform vec3 uUp;
uniform vec3 uForward;
uniform vec3 uTop;
uniform vec3 uHorizon;
uniform vec3 uLow;
uniform vec3 uClouds;
uniform float uStars;
uniform vec4 uPlanet;
uniform vec4 uPlanetLook;
uniform vec4 uMoon;
uniform vec4 uMoonLook;

// A body is a direction and a radius; its look is a colour and the strength of its ring.
vec3 withBody(vec3 sky, vec3 ray, vec4 body, vec4 look)
{
    vec3 z = normalize(body.xyz);
    vec3 x = normalize(cross(vec3(0.25, 1.0, 0.1), z));

    if (body.w == 0.0 || dot(ray, z) < 0.85)
        return sky;

    vec2 p = vec2(dot(ray, x), dot(ray, cross(z, x))) / dot(ray, z) / body.w;
    vec2 tilted = vec2(p.x * 0.94 + p.y * 0.34, p.y * 0.94 - p.x * 0.34);
    float r = length(p);
    float bulge = sqrt(max(0.0, 1.0 - r * r));
    float lit = ramp(-0.3, 0.55, dot(vec3(p, bulge), vec3(-0.78, 0.47, 0.44)));
    float eddies = textureLod(uNoise, tilted * 0.35, 0.0).g * 0.08;
    float bands = textureLod(uNoise, vec2(tilted.x * 0.1 + bulge * 0.05, tilted.y * 0.5 + eddies), 0.0).r;
    vec3 surface = mix(look.rgb * 0.66, look.rgb * 1.1 + 0.08, ramp(0.3, 0.7, bands)) * lit + sky * 0.55 * (1.0 - lit);

    sky += look.rgb * 0.3 * exp(-max(r - 1.0, 0.0) * 5.0);
    sky = mix(sky, surface + look.rgb * pow(1.0 - bulge, 3.0) * 0.5, ramp(1.006, 0.994, r));

    float around = length(tilted * vec2(1.0, 3.6));
    float ring = look.w * ramp(1.42, 1.46, around) * ramp(2.3, 2.25, around) * (0.3 + 0.6 * textureLod(uNoise, vec2(around * 0.7), 0.0).r);
    return tilted.y < 0.0 || r > 1.0 ? mix(sky, look.rgb * 0.9 + 0.2, ring) : sky;
}

void main()
{
    vec3 ray = normalize(uForward + uRight * (uv.x * 2.0 - 1.0) + uUp * (uv.y * 2.0 - 1.0));
    vec2 p = ray.xy / (abs(ray.z) + 0.4);
    vec3 color = mix(uHorizon, ray.y > 0.0 ? uTop : uLow, 1.0 - exp(-abs(ray.y) * 4.0));
    color += uClouds * ramp(0.38, 0.85, noise(p * vec2(0.3, 0.6) + uTime * 0.001).r * 0.6 + noise(p * 0.9 + 0.4).g * 0.4);

    vec2 cell = floor(p * 150.0);
    float luck = hash(cell);
    float star = step(0.975, luck) * ramp(0.2, 0.0, length(fract(p * 150.0) - 0.25 - 0.5 * vec2(hash(cell + 1.0), hash(cell + 2.0))));
    float twinkle = 0.75 + 0.25 * sin(uTime * 2.0 + luck * 900.0);
    color += mix(vec3(0.7, 0.85, 1.0), vec3(1.0, 0.85, 0.7), fract(luck * 91.0)) * star * uStars * twinkle;

    color = withBody(withBody(color, ray, uMoon, uMoonLook), ray, uPlanet, uPlanetLook);
    result = vec4(darkened(color, uDark), 0.0);
}
